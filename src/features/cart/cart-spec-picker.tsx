import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Spinner } from '@/components/ui/spinner';
import { useUntilAnswered } from '@/data/until-answered';
import { useCatalog } from '@/features/product/catalog-metadata';
import { getCoverImage } from '@/features/product/data/images';
import { useProductColors, useProductDetail } from '@/features/product/data/queries';
import type { Product } from '@/features/product/data/schema';
import { chooseSku } from '@/features/product/purchase/choose-sku';
import { FloatingClose } from '@/features/product/purchase/floating-close';
import { SkuOptions } from '@/features/product/purchase/sku-options';
import { SkuSummary } from '@/features/product/purchase/sku-summary';

import type { CartItem } from './schema';

type CartSpecPickerProps = {
  visible: boolean;
  /** As it was when the sheet was asked for: an answer must not take back what is being chosen. */
  item: CartItem | null;
  onClose: () => void;
  /** Only for another variant than that of the line. */
  onConfirm: (itemId: string, skuId: string) => void;
};

/** Changes the colour, size and material of a line. Every opening begins with what it has. */
export function CartSpecPicker({ visible, item, onClose, onConfirm }: CartSpecPickerProps) {
  const productId = item?.product.id;
  const { data: product } = useUntilAnswered(useProductDetail(productId, visible));
  return (
    <BottomSheet
      accessibilityLabel={item?.product.title ?? ''}
      floatingAccessory={(sheetTop) => <FloatingClose onPress={onClose} sheetTop={sheetTop} />}
      onClose={onClose}
      visible={visible}
    >
      {item && product ? (
        <SpecChoice
          item={item}
          key={item.id}
          onClose={onClose}
          onConfirm={onConfirm}
          product={product.data}
        />
      ) : (
        <View className="h-80 items-center justify-center">
          <Spinner />
        </View>
      )}
    </BottomSheet>
  );
}

type SpecChoiceProps = Pick<CartSpecPickerProps, 'onClose' | 'onConfirm'> & {
  item: CartItem;
  product: Product;
};

const OPTIONS_MAX_HEIGHT = 400;
const NONE: never[] = [];

function SpecChoice({ item, product, onClose, onConfirm }: SpecChoiceProps) {
  const { _ } = useLingui();
  const { sizeOrder } = useCatalog();
  const { data: colors = NONE } = useProductColors(product.id);
  const [choice, setChoice] = useState<Parameters<typeof chooseSku>[1]>(() => {
    const { color, size, material } = item.sku;
    return { color, size, material: material === 'DEFAULT' ? null : material || null };
  });
  const offered = colors.filter(({ isActive }) => isActive);
  const color = choice.color || offered[0]?.colorIdentifier || null;
  const chosen = chooseSku(product.skus, { ...choice, color }, sizeOrder);
  const { sku } = chosen;

  const confirm = () => {
    if (!sku) return;
    if (sku.id !== item.skuId) onConfirm(item.id, sku.id);
    onClose();
  };
  return (
    <View className="shrink gap-4 px-panel-inset pb-2">
      <SkuSummary
        colorName={colors.find(({ colorIdentifier }) => colorIdentifier === color)?.displayName}
        imageUrl={getCoverImage(product.images, { color })?.url}
        price={sku?.price ?? product.price}
        sku={sku}
        title={product.title}
      />
      <BottomSheetScrollView
        contentContainerClassName="gap-5 py-1"
        style={{ maxHeight: OPTIONS_MAX_HEIGHT }}
      >
        <SkuOptions
          activeColor={color}
          activeMaterial={chosen.material}
          activeSize={chosen.size}
          colors={offered}
          materials={chosen.materials}
          onColorChange={(next) => setChoice({ color: next, size: null, material: null })}
          onMaterialChange={(material) => setChoice({ ...choice, material })}
          onSizeChange={(size) => setChoice({ ...choice, size })}
          sizes={chosen.sizes}
        />
      </BottomSheetScrollView>
      <Button onPress={confirm} variant="primary">
        {_('6Ql6i3' /* Confirm */)}
      </Button>
    </View>
  );
}
