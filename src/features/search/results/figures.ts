/** A price text without needless zeros: 129.00 reads 129, and 129.50 reads 129.5. */
export const shortPrice = (price: string): string =>
  price.replace(/(\.\d*?)0+$/, '$1').replace(/\.$/, '');

/** 57, 900+ for 999, 1.2K+ for 1,234; null where nothing was sold. */
export function salesFigure(count: number, format: (count: number) => string): string | null {
  if (!(count > 0)) return null;
  if (count < 100) return format(count);
  return `${format(count < 1000 ? count - (count % 100) : count)}+`;
}
