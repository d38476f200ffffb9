/** An amount in yuan as bills and totals have it: always with two decimals, "12.50". */
export const formatAmount = (amount: number): string => amount.toFixed(2);

/** The same with its currency: "¥12.50". */
export const formatYuan = (amount: number): string => `¥${formatAmount(amount)}`;

/** An amount as cards and price blocks show it: never padded, so 12.5 stays "12.5". */
export function formatProductCardPrice(amount: number): string {
  if (Number.isInteger(amount)) return String(amount);
  // `toFixed` goes by the stored value, and by it an exact half goes up.
  return amount.toFixed(2).replace(/\.?0+$/, '');
}

/** What a field for an amount keeps of what is typed or pasted: digits, one point, two decimals. */
export function cleanAmount(typed: string): string {
  const [whole = '', ...rest] = typed.replace(/[^\d.]/g, '').split('.');
  const amount = rest.length > 0 ? `${whole}.${rest.join('').slice(0, 2)}` : whole;
  return amount.replace(/^0+(?=\d)/, '');
}
