import type { ProductSku } from './schema';

/** Values that the order does not name come last. */
function rank(value: string, order: string[]): number {
  const place = order.indexOf(value);
  return place < 0 ? order.length : place;
}

/** Sizes that the catalogue does not know stand behind the others. */
export function sortSizes(sizes: string[], sizeOrder: string[]): string[] {
  return [...sizes].sort(
    (one, other) =>
      rank(one, sizeOrder) - rank(other, sizeOrder) ||
      (sizeOrder.includes(one) ? 0 : one.localeCompare(other)),
  );
}

type Line = Pick<ProductSku, 'color' | 'size'> & { material: string };

/** As people look for them: by colour, then material, then from small to large. */
export function sortLines<Item extends Line>(
  lines: Item[],
  sizeOrder: string[],
  colorOrder = lines.map(({ color }) => color),
): Item[] {
  const sizes = sortSizes(
    lines.map(({ size }) => size),
    sizeOrder,
  );
  return [...lines].sort(
    (one, other) =>
      rank(one.color, colorOrder) - rank(other.color, colorOrder) ||
      one.material.localeCompare(other.material) ||
      sizes.indexOf(one.size) - sizes.indexOf(other.size),
  );
}

/**
 * Until the catalogue is known, sizes keep the server's order. Sorted by their letters, 2XL would
 * come first, and whoever chooses no size gets the first one.
 */
export const sizeOrderOf = (skus: ProductSku[], catalogOrder: string[]): string[] =>
  catalogOrder.length > 0 ? catalogOrder : skus.map(({ size }) => size);

export const getAvailableSizes = (
  skus: ProductSku[],
  color: string,
  sizeOrder: string[],
): string[] => sortSizes(distinct(skus, color, 'size'), sizeOrder);

/** What can be chosen between; a product of one material has none. */
export const getAvailableMaterials = (skus: ProductSku[], color: string): string[] =>
  distinct(skus, color, 'skuMaterial').filter((material) => material !== 'DEFAULT');

function distinct(skus: ProductSku[], color: string, field: 'size' | 'skuMaterial'): string[] {
  const offered = skus.filter((sku) => sku.isActive && sku.color === color);
  return [...new Set(offered.map((sku) => sku[field]))];
}

/** The SKU whose price stands for the product until one is chosen. */
export function pickPreviewSkuId(
  skus: ProductSku[],
  selectedSkuId: string | null | undefined,
  productPrice: number,
): string | undefined {
  if (selectedSkuId) return selectedSkuId;
  const active = skus.filter(({ isActive }) => isActive);
  const chosen =
    active.find(({ price }) => price === productPrice) ??
    active.sort((one, other) => one.price - other.price)[0];
  return chosen?.id;
}
