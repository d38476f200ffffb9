import { TYPOGRAPHY_TOKENS } from '@/components/ui/tokens';

/** Whole amounts as they are, and all others with two decimals. */
export const formatMockupPrice = (price: number): string =>
  Number.isInteger(price) ? String(price) : price.toFixed(2);

const LARGEST = TYPOGRAPHY_TOKENS['2xl'].fontSize;
/** The widths of bold figures and points, as shares of the font size. */
const FIGURE = 0.7;
const POINT = 0.38;

/** The largest size at which a price stays in one line. Not every platform can find it by itself. */
export function priceFontSize(price: string, width: number): number {
  const points = price.split('.').length - 1;
  const share = (price.length - points) * FIGURE + points * POINT;
  return Math.min(LARGEST, Math.floor(width / share));
}
