import type { CheckoutDiscount } from '@/features/checkout/schema';
import type { PurchaseMode } from '@/features/product/data/availability';
import type { DiscountRule, Product } from '@/features/product/data/schema';

import type { ObservedPreview } from './promo-preview';

/** What one piece costs. */
export type ProductPromo = { hasDiscount: boolean; discountedPrice: number; originalPrice: number };

export function deriveProductPromo(
  preview: { discounts: Pick<CheckoutDiscount, 'amount'>[] } | null | undefined,
  price: number,
): ProductPromo {
  const discount = (preview?.discounts ?? [])
    .filter(({ amount }) => amount > 0)
    .reduce((sum, { amount }) => sum + amount, 0);
  // ¥19.9 less ¥5.5 would be ¥14.399999999999999.
  const discountedPrice = discount > 0 ? Math.max(0, inWholeCents(price - discount)) : price;
  return { hasDiscount: discountedPrice < price, discountedPrice, originalPrice: price };
}

const inWholeCents = (amount: number) => Math.round(amount * 100) / 100;

/** What remains of the price for so many pieces, such as 0.9. */
export function getApplicableDiscount(quantity: number, tiers: DiscountRule[]): number {
  const reached = tiers
    .filter(({ isEnabled, minQuantity }) => isEnabled && minQuantity <= quantity)
    .sort((one, other) => other.minQuantity - one.minQuantity);
  return reached[0]?.discountPercentage ?? 1;
}

/** What the price block says of a flash sale. */
export type FlashSalePresentation =
  | { kind: 'hidden' | 'eligibility-hint' | 'quota-exhausted' }
  | { kind: 'expired'; expiresAt: string }
  | {
      kind: 'active';
      originalUnitPrice: number;
      flashUnitPrice: number;
      /** So many pieces have the flash price, and so many the usual one. */
      flashQuantity: number;
      regularQuantity: number;
      ownerQuotaRemaining: number;
      expiresAt: string;
      endsAtMs: number;
      /** Add it to the phone's time to get the server's. */
      clockOffsetMs: number;
    };

const HIDDEN: FlashSalePresentation = { kind: 'hidden' };
const isAmount = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value >= 0;

export function deriveFlashPresentation(
  product: Pick<Product, 'id' | 'userId' | 'isFlashEligible'>,
  preview: ObservedPreview | null | undefined,
  mode: PurchaseMode,
): FlashSalePresentation {
  if (mode !== 'retail' || !product.isFlashEligible) return HIDDEN;
  if (!preview) return { kind: 'eligibility-hint' };

  const line = preview.lineItems.find(({ productId }) => productId === product.id);
  if (!line?.flashCampaignId || line.flashSaleOwnerId !== product.userId) return HIDDEN;
  const discount = preview.discounts.find(
    ({ type, flashSaleOwnerId, flashCampaignId }) =>
      type === 'flash' &&
      flashSaleOwnerId === line.flashSaleOwnerId &&
      flashCampaignId === line.flashCampaignId,
  );
  if (!discount) return HIDDEN;

  const { flashQuantity, regularQuantity, unitPrice } = line;
  const { amount, stockLeft } = discount;
  const expiresAt = discount.endsAt ?? '';
  const endsAtMs = Date.parse(expiresAt);
  const isUsable = [flashQuantity, regularQuantity, unitPrice, amount].every(isAmount);
  if (!Number.isFinite(endsAtMs) || !isUsable || !isAmount(stockLeft)) return HIDDEN;

  // People's clocks are wrong; the sale ends by the server's.
  const offset = Date.parse(preview.serverTime ?? '') - preview.serverTimeObservedAtMs;
  const clockOffsetMs = Number.isFinite(offset) ? offset : 0;
  if (endsAtMs <= Date.now() + clockOffsetMs) return { kind: 'expired', expiresAt };
  if (stockLeft === 0 && flashQuantity === 0) return { kind: 'quota-exhausted' };
  if (flashQuantity === 0 || amount === 0) return HIDDEN;

  const flashUnitPrice = Math.max(0, unitPrice - amount / flashQuantity);
  if (!(flashUnitPrice < unitPrice)) return HIDDEN;
  return {
    kind: 'active',
    originalUnitPrice: unitPrice,
    flashUnitPrice,
    flashQuantity,
    regularQuantity,
    ownerQuotaRemaining: stockLeft,
    expiresAt,
    endsAtMs,
    clockOffsetMs,
  };
}

type PricingInput = {
  product: Pick<Product, 'id' | 'userId' | 'isFlashEligible'>;
  /** Of one piece. */
  preview: ObservedPreview | null | undefined;
  previewLoading: boolean;
  originalPrice: number;
  purchaseMode: PurchaseMode;
};

/** Price and flash sale of a product page. */
export function deriveProductDetailPricing(input: PricingInput): {
  promo: ProductPromo;
  flashPresentation: FlashSalePresentation;
} {
  const { product, preview, previewLoading, originalPrice, purchaseMode } = input;
  const promo = deriveProductPromo(preview, originalPrice);
  // The hint bridges the wait for the price preview. When that has failed, no sale is announced.
  if (!preview && !previewLoading) return { promo, flashPresentation: HIDDEN };
  const known = previewLoading ? null : preview;
  return { promo, flashPresentation: deriveFlashPresentation(product, known, purchaseMode) };
}
