/** As the server writes it. A field may be missing, and an older answer may hold a number. */
type Amount = string | number | null | undefined;

const AMOUNT = /^([+-]?)(\d+)(?:\.(\d*))?$/;

function digitsOf(text: string) {
  const [, sign, integer = '', decimals = ''] = AMOUNT.exec(text.trim()) ?? [];
  if (sign === undefined) return null;
  return { sign: sign === '-' ? '-' : '', integer: withoutZeros(integer), decimals };
}

/** "007" is 7, and "000" is 0. */
const withoutZeros = (digits: string) => digits.replace(/^0+(?=\d)/, '');

/**
 * The text of an amount with two decimals: "12.3" is "12.30". Amounts never become numbers here, and
 * what is less than a cent falls away. Texts that are no amounts count as nothing.
 */
export function fmtMoney(amount: Amount): string {
  const digits = digitsOf(String(amount ?? '0'));
  if (!digits) return '0.00';
  return `${digits.sign}${digits.integer}.${`${digits.decimals}00`.slice(0, 2)}`;
}

/** With a comma after each three digits: "1,234,567.89". */
export const fmtMoneyWithComma = (amount: Amount): string =>
  fmtMoney(amount).replace(/\d(?=(\d{3})+\.)/g, '$&,');

export function moneySign(amount: Amount): -1 | 0 | 1 {
  const text = fmtMoney(amount);
  if (!/[1-9]/.test(text)) return 0;
  return text.startsWith('-') ? -1 : 1;
}

export function signedAmountPrefix(amount: Amount): '+' | '-' | '' {
  const sign = moneySign(amount);
  if (sign === 0) return '';
  return sign > 0 ? '+' : '-';
}

/** 1 when the first is more, -1 when it is less. */
export function compareMoney(one: Amount, other: Amount): -1 | 0 | 1 {
  const sign = moneySign(one);
  if (sign !== moneySign(other)) return sign > moneySign(other) ? 1 : -1;
  if (sign === 0) return 0;
  const a = fmtMoney(one).replace('-', '');
  const b = fmtMoney(other).replace('-', '');
  if (a === b) return 0;
  // Numbers of equal length sort like their texts.
  const isGreater = a.length === b.length ? a > b : a.length > b.length;
  return isGreater === sign > 0 ? 1 : -1;
}

/** "0.3" is 30%. Halves are rounded up, away from zero. */
export function fmtPercent(ratio: Amount, decimalCount = 0): string {
  const digits = digitsOf(String(ratio ?? ''));
  if (!digits) return '0%';
  const count = Math.max(decimalCount, 0);
  const decimals = digits.decimals.padEnd(count + 3, '0');
  const kept = `${digits.integer}${decimals.slice(0, count + 2)}`;
  const rounded = Number(decimals[count + 2]) >= 5 ? plusOne(kept) : kept;
  const split = rounded.length - count;
  const integer = withoutZeros(rounded.slice(0, split));
  const text = count > 0 ? `${integer}.${rounded.slice(split)}` : integer;
  return `${/[1-9]/.test(text) ? digits.sign : ''}${text}%`;
}

/** Adds one to the last digit. */
const plusOne = (digits: string): string => {
  const [nines = ''] = /9*$/.exec(digits) ?? [];
  const rest = digits.slice(0, digits.length - nines.length);
  const carried = `${rest.slice(0, -1)}${Number(rest.slice(-1)) + 1}`;
  return carried + '0'.repeat(nines.length);
};
