import { z } from 'zod';

import { formatProductCardPrice } from '@/lib/money';
import { i18n } from '@/lib/i18n/i18n';

/** The server's sums of a product's prices, in yuan. One that cannot be read counts as absent. */
export const priceSummarySchema = z
  .object({
    /** This app understands the first. */
    version: z.number(),
    status: z.string(),
    display: z.object({ amount: z.number(), isFrom: z.boolean().catch(false) }),
    listPrice: z.object({ min: z.number() }).nullish().catch(null),
  })
  .nullish()
  .catch(null);
export type PriceSummary = z.infer<typeof priceSummarySchema>;

export type ResolvedCardPrice = {
  amount: number;
  /** The amount is the lowest of several. */
  isFrom: boolean;
  /** A higher one, to be struck through. */
  originalAmount: number | null;
};

const USABLE = ['OK', 'BASE_ONLY'];

/** What a card shows as the price: the summary's amount, or else the plain price. */
export function resolveProductCardPrice(summary: PriceSummary, price: number): ResolvedCardPrice {
  if (summary?.version !== 1 || !USABLE.includes(summary.status) || !(summary.display.amount >= 0))
    return { amount: price, isFrom: false, originalAmount: null };
  const { amount, isFrom } = summary.display;
  const listPrice = summary.listPrice?.min ?? 0;
  return {
    amount,
    isFrom,
    originalAmount: listPrice > amount ? listPrice : null,
  };
}

/** The same as the two labels of a product card, such as "12.5+". */
export function cardPriceLabels(summary: PriceSummary, price: number) {
  const { amount, isFrom, originalAmount } = resolveProductCardPrice(summary, price);
  const label = (value: number) =>
    formatProductCardPrice(value) + (isFrom ? i18n._('Qp_rvq' /* + */) : '');
  return {
    priceLabel: label(amount),
    originalPriceLabel: originalAmount === null ? null : label(originalAmount),
  };
}
