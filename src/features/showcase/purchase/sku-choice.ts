import type { Product, ProductColor, ProductSku } from '@/features/product/data/schema';
import { sortSizes } from '@/features/product/data/skus';

import { MOCKUP_COLOR_OPTIONS, MOCKUP_FALLBACK_HEXES, MOCKUP_SKUS } from '../demo-catalog';

/** The variants on sale; without a product, those of the demo. */
export function candidateSkus(product: Product | undefined, isDemo: boolean): ProductSku[] {
  const active = (product?.skus ?? []).filter(({ isActive }) => isActive);
  return active.length === 0 && isDemo ? MOCKUP_SKUS : active;
}

/** The first in a colour that a link may write in any letter case, else the first of all. */
export function defaultSku(skus: ProductSku[], initialColor?: string): ProductSku | null {
  const wanted = initialColor?.toLowerCase();
  const inColor = wanted && skus.find(({ color }) => color.toLowerCase() === wanted);
  return inColor || (skus[0] ?? null);
}

/** The same size and material in another colour, or what comes nearest. */
export function skuInColor(
  skus: ProductSku[],
  color: string,
  { size, skuMaterial }: Pick<ProductSku, 'size' | 'skuMaterial'>,
): ProductSku | undefined {
  const inColor = skus.filter((sku) => sku.color === color);
  return (
    inColor.find((sku) => sku.size === size && sku.skuMaterial === skuMaterial) ??
    inColor.find((sku) => sku.size === size) ??
    inColor.find((sku) => sku.skuMaterial === skuMaterial) ??
    inColor[0]
  );
}

/** Another size of the same colour. The material stays if it comes in that size. */
export function skuInSize(
  skus: ProductSku[],
  size: string,
  { color, skuMaterial }: Pick<ProductSku, 'color' | 'skuMaterial'>,
): ProductSku | undefined {
  const inSize = skus.filter((sku) => sku.color === color && sku.size === size);
  return inSize.find((sku) => sku.skuMaterial === skuMaterial) ?? inSize[0];
}

export function offeredSizes(
  skus: ProductSku[],
  { color, skuMaterial }: Pick<ProductSku, 'color' | 'skuMaterial'>,
  sizeOrder: string[],
): string[] {
  const offered = skus.filter(
    (sku) => sku.color === color && (!skuMaterial || sku.skuMaterial === skuMaterial),
  );
  return sortSizes([...new Set(offered.map(({ size }) => size))], sizeOrder);
}

/** The colours of what can be bought. One without a record gets a made-up name and look. */
export function offeredColors(
  skus: ProductSku[],
  records: ProductColor[] | undefined,
  isDemo: boolean,
): ProductColor[] {
  const skuColors = [...new Set(skus.map(({ color }) => color))];
  const known = (records ?? []).filter(
    ({ isActive, colorIdentifier }) => isActive && skuColors.includes(colorIdentifier),
  );
  if (known.length > 0) return known;
  if (isDemo) return MOCKUP_COLOR_OPTIONS;
  return skuColors.map((color, index) => ({
    colorIdentifier: color,
    displayName: color,
    hexValue: MOCKUP_FALLBACK_HEXES[index % MOCKUP_FALLBACK_HEXES.length]!,
    sortOrder: index,
    isActive: true,
  }));
}
