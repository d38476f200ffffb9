import type { DiscountRule, ProductSku } from '@/features/product/data/schema';

import { getApplicableDiscount } from '../../pricing';

/** How many pieces of each variant are wanted, by its id. */
export type Quantities = Record<string, number>;

export type BulkPurchaseLine = {
  skuId: string;
  color: string;
  size: string;
  material: string;
  price: number;
  quantity: number;
};

/** One line for each variant on sale. What was chosen of others counts no more. */
export const getBulkLines = (skus: ProductSku[], quantities: Quantities): BulkPurchaseLine[] =>
  skus
    .filter((sku) => sku.isActive)
    .map(({ id, color, size, skuMaterial, price }) => ({
      skuId: id,
      color,
      size,
      material: skuMaterial,
      price,
      quantity: quantities[id] ?? 0,
    }));

export const countPieces = (lines: BulkPurchaseLine[]): number =>
  lines.reduce((sum, { quantity }) => sum + quantity, 0);

/** By the number of pieces from which they count. */
export const enabledTiers = (rules: DiscountRule[] = []): DiscountRule[] =>
  rules
    .filter(({ isEnabled }) => isEnabled)
    .sort((one, other) => one.minQuantity - other.minQuantity);

/** The retail price of a selection, in yuan, worked out in whole cents. */
export function priceBulkLines(lines: BulkPurchaseLine[], tiers: DiscountRule[]) {
  const pieces = countPieces(lines);
  const multiplier = getApplicableDiscount(pieces, tiers);
  const subtotal = lines.reduce(
    (sum, { price, quantity }) => sum + Math.round(price * quantity * 100),
    0,
  );
  const amount = Math.round(subtotal * multiplier);
  return {
    multiplier,
    subtotal: subtotal / 100,
    amount: amount / 100,
    saved: (subtotal - amount) / 100,
    nextTier: tiers.find(({ minQuantity }) => minQuantity > pieces),
  };
}

/** Per cent off in English, and what is paid in tenths of the price in Chinese: 15, 8.5. */
export function discountFigure({ discountPercentage }: DiscountRule, locale: string): string {
  const figure = locale === 'en' ? 100 - discountPercentage * 100 : discountPercentage * 10;
  return String(Math.round(figure * 10) / 10);
}
