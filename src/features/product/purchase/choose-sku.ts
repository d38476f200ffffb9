import type { ProductSku } from '../data/schema';
import { getAvailableMaterials, getAvailableSizes, sizeOrderOf } from '../data/skus';

/** Null stands for what the shopper has not chosen. */
type Choice = { color: string | null; size: string | null; material: string | null };

/**
 * What a colour is offered in, and the variant that is chosen. What is not chosen yet is the first
 * that is offered.
 */
export function chooseSku(skus: ProductSku[], { color, ...choice }: Choice, sizeOrder: string[]) {
  const sizes = color ? getAvailableSizes(skus, color, sizeOrderOf(skus, sizeOrder)) : [];
  const materials = color ? getAvailableMaterials(skus, color) : [];
  const size = choice.size ?? sizes[0] ?? null;
  const material = choice.material ?? materials[0] ?? null;
  const sku = skus.find(
    (one) =>
      one.isActive &&
      one.color === color &&
      one.size === size &&
      (materials.length === 0 || one.skuMaterial === material),
  );
  return { sizes, size, materials, material, sku: sku ?? null };
}
