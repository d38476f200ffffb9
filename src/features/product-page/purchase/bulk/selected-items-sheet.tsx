import { useLingui } from '@lingui/react';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Icon } from '@/components/ui/icon';
import { ProductRow } from '@/components/ui/product-row';
import { QtyStepper } from '@/components/ui/qty-stepper';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';
import { useCatalog } from '@/features/product/catalog-metadata';
import { getCoverImage } from '@/features/product/data/images';
import type { Product, ProductColor } from '@/features/product/data/schema';
import { sizeOrderOf, sortLines } from '@/features/product/data/skus';

import type { BulkPurchaseLine } from './bulk-selection';
import { PriceDisplay, RetailPrice, useUnitPrice, WholesaleStatus, WholesaleTotal } from './prices';
import { PurchaseButtons } from './purchase-buttons';
import type { BulkPurchase } from './use-bulk-purchase';

type SelectedItemsSheetProps = {
  visible: boolean;
  onClose: () => void;
  purchase: BulkPurchase;
  product: Product;
  /** All of them: a colour can have left the shop with something selected in it. */
  colors: ProductColor[];
  wholesalePrice: number | null;
};

/** Everything that is selected, over all colours. */
export function SelectedItemsSheet({
  visible,
  onClose,
  purchase,
  product,
  colors,
  wholesalePrice,
}: SelectedItemsSheetProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const { sizeOrder } = useCatalog();
  const { selected, pieces, isWholesale, wholesale, retail } = purchase;
  const title = _('lHxTrH' /* Selected items ({totalQty}) */, { totalQty: pieces });
  const colorOrder = colors
    .filter(({ isActive }) => isActive)
    .map(({ colorIdentifier }) => colorIdentifier);
  return (
    <BottomSheet
      accessibilityLabel={title}
      bottomSpacing={0}
      dimOpacity={0.35}
      maxContentHeight={0.7 * window.height}
      onClose={onClose}
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={title} />
      <Pressable
        className="min-h-10 flex-row items-center gap-1 self-start px-panel-inset active:opacity-pressed"
        hitSlop={4}
        onPress={purchase.clear}
        role="button"
        testID="bulk-clear"
      >
        <Icon as={TrashIcon} className="text-muted-foreground" size={16} />
        <Typography className="text-sm" color="muted">
          {_('qJPjL1' /* Clear */)}
        </Typography>
      </Pressable>
      <View className="shrink" style={{ maxHeight: 0.45 * window.height }}>
        <BottomSheetScrollView contentContainerClassName="gap-4 px-panel-inset py-2">
          {sortLines(selected, sizeOrderOf(product.skus, sizeOrder), colorOrder).map((line) => (
            <SelectedLine
              colorName={
                colors.find(({ colorIdentifier }) => colorIdentifier === line.color)?.displayName
              }
              imageUrl={getCoverImage(product.images, { color: line.color })?.url}
              isWholesale={isWholesale}
              key={line.skuId}
              line={line}
              onChange={(quantity) => purchase.setQuantity(line.skuId, quantity)}
              wholesalePrice={wholesalePrice}
            />
          ))}
        </BottomSheetScrollView>
      </View>
      {isWholesale && (
        <View className="px-panel-inset pt-2">
          <WholesaleStatus wholesale={wholesale} />
        </View>
      )}
      <BottomBar className="border-t-0 px-panel-inset">
        {isWholesale ? (
          <View className="flex-1">
            <WholesaleTotal wholesale={wholesale} />
          </View>
        ) : (
          <RetailPrice retail={retail} />
        )}
        <PurchaseButtons purchase={purchase} />
      </BottomBar>
    </BottomSheet>
  );
}

type SelectedLineProps = {
  line: BulkPurchaseLine;
  colorName: string | undefined;
  imageUrl: string | undefined;
  isWholesale: boolean;
  wholesalePrice: number | null;
  onChange: (quantity: number) => void;
};

function SelectedLine({
  line,
  colorName,
  imageUrl,
  isWholesale,
  wholesalePrice,
  onChange,
}: SelectedLineProps) {
  const { resolveMaterial } = useCatalog();
  const { color, size, material, price, quantity } = line;
  const unitPrice = useUnitPrice({ price, isWholesale, wholesalePrice });
  const materialName = material === 'DEFAULT' ? '' : ` · ${resolveMaterial(material)}`;
  return (
    <ProductRow
      count={<QtyStepper onChange={onChange} value={quantity} />}
      name={`${colorName ?? color}；${size}${materialName}`}
      picture={imageUrl}
      pictureSize="sm"
      price={
        isWholesale ? (
          <Typography className="text-sm text-commerce-price" weight="semibold">
            {unitPrice}
          </Typography>
        ) : (
          <PriceDisplay amount={price} numberOfLines={1} />
        )
      }
    />
  );
}
