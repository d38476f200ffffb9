/**
 * An amount as cards and price blocks show it: never padded, so 12.5 stays "12.5". Bills and totals
 * have two decimals instead.
 */
export function formatProductCardPrice(amount: number): string {
  if (Number.isInteger(amount)) return String(amount);
  // `toFixed` goes by the stored value, and by it an exact half goes up.
  return amount.toFixed(2).replace(/\.?0+$/, '');
}
