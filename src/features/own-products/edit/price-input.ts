import { formatAmount } from '@/lib/money';

/** A bound that the server sets for a price holds only above 0. */
const holds = (bound: number | null | undefined): bound is number =>
  typeof bound === 'number' && Number.isFinite(bound) && bound > 0;

/** With two decimals; null for a bound that does not hold. */
export const priceBoundLabel = (bound: number | null | undefined): string | null =>
  holds(bound) ? formatAmount(bound) : null;

export type PriceFault = 'missing' | 'unreadable' | 'not-positive' | 'too-high' | 'too-low';

/**
 * Compares with the bounds as they are shown: a server that multiplies sends 12.100000000000001, and
 * the 12.10 that the user reads must do.
 */
export function findPriceFault(
  text: string,
  minLabel: string | null,
  maxLabel: string | null,
): PriceFault | null {
  if (!text.trim()) return 'missing';
  const value = Number(text);
  if (Number.isNaN(value)) return 'unreadable';
  if (value <= 0) return 'not-positive';
  if (maxLabel && value > Number(maxLabel)) return 'too-high';
  return minLabel && value < Number(minLabel) ? 'too-low' : null;
}
