import { i18n } from '@/lib/i18n/i18n';

import { compareMoney, fmtMoney, moneySign } from '../money';
import { DEFAULT_MIN_WITHDRAWAL } from '../schema';

/** Why this much cannot be withdrawn. An empty field needs no reason. */
export function amountProblem(text: string, withdrawable: string): string | null {
  if (text.trim() === '') return null;
  if (moneySign(text) <= 0) return i18n._('u-1XOh' /* Enter an amount above 0 */);
  if (compareMoney(text, DEFAULT_MIN_WITHDRAWAL) < 0) {
    return i18n._('ROSpNE' /* Withdraw at least ¥{0} */, { 0: fmtMoney(DEFAULT_MIN_WITHDRAWAL) });
  }
  if (compareMoney(text, withdrawable) > 0) {
    return i18n._('U89AXs' /* You can withdraw up to ¥{0} */, { 0: fmtMoney(withdrawable) });
  }
  return null;
}
