import { Pressable, View } from 'react-native';

import { BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { QtyStepper } from '@/components/ui/qty-stepper';
import { Typography } from '@/components/ui/typography';
import { useCatalog } from '@/features/product/catalog-metadata';
import type { Product, ProductColor } from '@/features/product/data/schema';
import { getAvailableMaterials, sizeOrderOf, sortSizes } from '@/features/product/data/skus';
import { OptionChip, Swatch } from '@/features/product/option-chip';
import { SizeReferenceTable } from './size-reference-table';

import { countPieces } from './bulk-selection';
import { useUnitPrice } from './prices';
import type { BulkPurchase } from './use-bulk-purchase';

/** Null until somebody has chosen; a material of null is the colour's first. */
export type ShownVariants = { color: string; material: string | null } | null;

type VariantGridProps = {
  chosen: ShownVariants;
  onChoose: (chosen: ShownVariants) => void;
  purchase: BulkPurchase;
  /** Those on sale. */
  colors: ProductColor[];
  wholesalePrice: number | null;
  product: Product;
  height: number;
};

/** The colours on the left, and on the right how many of each size in the one that is open. */
export function VariantGrid({
  chosen,
  onChoose,
  purchase,
  colors,
  wholesalePrice,
  product,
  height,
}: VariantGridProps) {
  const { sizeOrder, resolveMaterial } = useCatalog();
  const color = colors.find((one) => one.colorIdentifier === chosen?.color) ?? colors[0];
  const colorId = color?.colorIdentifier ?? '';
  const materials = getAvailableMaterials(product.skus, colorId);
  const material = (chosen?.color === colorId ? chosen.material : null) ?? materials[0] ?? null;
  const lines = purchase.lines.filter(
    (line) => line.color === colorId && (material === null || line.material === material),
  );
  const sizes = sortSizes(
    [...new Set(lines.map(({ size }) => size))],
    sizeOrderOf(product.skus, sizeOrder),
  );
  return (
    <View className="flex-row border-t border-border" style={{ height }}>
      <View className="w-14 bg-muted-surface">
        <BottomSheetScrollView role="radiogroup">
          {colors.map((one) => (
            <ColorCell
              color={one}
              count={countPieces(
                purchase.lines.filter((line) => line.color === one.colorIdentifier),
              )}
              key={one.colorIdentifier}
              onPress={() => onChoose({ color: one.colorIdentifier, material: null })}
              selected={one === color}
            />
          ))}
        </BottomSheetScrollView>
      </View>
      <BottomSheetScrollView className="flex-1" contentContainerClassName="gap-1 px-3 py-3">
        {materials.length > 1 && (
          <View className="flex-row flex-wrap gap-2 pb-2" role="radiogroup">
            {materials.map((key) => (
              <OptionChip
                key={key}
                label={resolveMaterial(key)}
                onPress={() => onChoose({ color: colorId, material: key })}
                selected={key === material}
                testID={`bulk-material-option-${key}`}
              />
            ))}
          </View>
        )}
        <Typography className="text-xs" color="muted">
          {color?.displayName}
          {material && ` · ${resolveMaterial(material)}`}
        </Typography>
        {sizes.map((size) => {
          const line = lines.find((one) => one.size === size)!;
          return (
            <SizeRow
              creatorWholesaleUnitPrice={wholesalePrice}
              isCreatorWholesale={purchase.isWholesale}
              key={line.skuId}
              onChange={(quantity) => purchase.setQuantity(line.skuId, quantity)}
              price={line.price}
              quantity={line.quantity}
              size={size}
            />
          );
        })}
        <SizeReferenceTable clothingType={product.categorySlug} />
      </BottomSheetScrollView>
    </View>
  );
}

type ColorCellProps = {
  color: ProductColor;
  count: number;
  selected: boolean;
  onPress: () => void;
};

const ColorCell = ({ color, count, selected, onPress }: ColorCellProps) => (
  <Pressable
    accessibilityLabel={count > 0 ? `${color.displayName}, ${count}` : color.displayName}
    aria-checked={selected}
    className={cn(
      'min-h-16 items-center justify-center gap-1 border-l-2 border-transparent px-0.5 pt-3 pb-2',
      selected && 'border-primary bg-card',
    )}
    onPress={onPress}
    role="radio"
    testID={`bulk-color-option-${color.colorIdentifier}`}
  >
    <View>
      <Swatch className="size-6" color={color.hexValue} />
      {count > 0 && (
        <View className="absolute -top-1.5 -right-2.5 min-w-4 items-center rounded-full bg-primary px-1">
          <Typography className="text-2xs text-primary-foreground" weight="bold">
            {count}
          </Typography>
        </View>
      )}
    </View>
    <Typography
      align="center"
      className={cn('text-2xs', selected ? 'text-content-brand' : 'text-muted-foreground')}
      numberOfLines={2}
      weight={selected ? 'semibold' : 'normal'}
    >
      {color.displayName}
    </Typography>
  </Pressable>
);

type SizeRowProps = {
  size: string;
  price: number;
  isCreatorWholesale: boolean;
  creatorWholesaleUnitPrice: number | null;
  quantity: number;
  onChange: (quantity: number) => void;
};

function SizeRow({
  size,
  price,
  isCreatorWholesale: isWholesale,
  creatorWholesaleUnitPrice: wholesalePrice,
  quantity,
  onChange,
}: SizeRowProps) {
  const unitPrice = useUnitPrice({ price, isWholesale, wholesalePrice });
  return (
    <View accessibilityLabel={size} className="min-h-12 flex-row items-center gap-2" role="group">
      <Typography className="min-w-12 text-base" weight="semibold">
        {size}
      </Typography>
      <Typography className="flex-1 text-sm" color="muted">
        {unitPrice}
      </Typography>
      <QtyStepper onChange={onChange} value={quantity} />
    </View>
  );
}
