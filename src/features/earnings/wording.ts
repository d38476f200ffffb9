import { readDate, twoDigits } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';
import { useAge } from '@/lib/i18n/use-age';
import { useInLanguage } from '@/lib/i18n/use-in-language';

const dayOf = (date: Date) => `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** The local date as "2024-03-07"; nothing for what is no time. */
export function fmtDate(time: unknown): string {
  const date = readDate(time);
  return date ? `${date.getFullYear()}-${dayOf(date)}` : '';
}

/** Today and yesterday by name, other days of this year without the year. */
export function fmtDateTime(text: unknown): string {
  const date = readDate(text);
  if (!date) return '';
  const time = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
  const today = new Date();
  const yesterday = new Date(today.getFullYear(), today.getMonth(), today.getDate() - 1);
  if (date.toDateString() === today.toDateString())
    return i18n._('xy41sj' /* Today {time} */, { time });
  if (date.toDateString() === yesterday.toDateString()) {
    return i18n._('BUV7PQ' /* Yesterday {time} */, { time });
  }
  const isThisYear = date.getFullYear() === today.getFullYear();
  return `${isThisYear ? dayOf(date) : fmtDate(date)} ${time}`;
}

type FormulaKind = 'sale-minus-wholesale' | 'legacy' | 'unknown';

/** How the creator's share was calculated. */
export function getEarningFormulaPresentation(formulaVersion: string | undefined): {
  kind: FormulaKind;
  label: string;
} {
  switch (formulaVersion) {
    case 'SALE_MINUS_WHOLESALE':
      return {
        kind: 'sale-minus-wholesale',
        label: i18n._('FzmSg5' /* Price minus wholesale */),
      };
    case 'LEGACY_NET_PROFIT_SHARE':
      return { kind: 'legacy', label: i18n._('HHo-TB' /* Share of net profit */) };
    default:
      return { kind: 'unknown', label: i18n._('ozDkcw' /* Other formula */) };
  }
}

// A component that called the functions above itself would keep their words through a change of language.
export const useDateTime = (time: unknown) => useAge(() => fmtDateTime(time));
export const useFormula = (version: string) =>
  useInLanguage(() => getEarningFormulaPresentation(version));
