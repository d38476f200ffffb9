import { getLocale, type SupportedLocale } from './i18n/i18n';

/** Not every phone's script engine knows how to abbreviate numbers. */
const UNITS: Record<SupportedLocale, [size: number, sign: string][]> = {
  'zh-Hans': [
    [1e4, '万'],
    [1e8, '亿'],
  ],
  'zh-Hant': [
    [1e4, '萬'],
    [1e8, '億'],
  ],
  en: [
    [1e3, 'K'],
    [1e6, 'M'],
    [1e9, 'B'],
  ],
};

/**
 * A count as people read it: 1,234 or 1.2K or 1.2万. It is abbreviated from the value given, which
 * is by default the smallest that the language has a word for.
 */
export function formatCount(count: number, { from = 0 } = {}): string {
  // Divided first, 1.15 would lie a little below itself, and round down.
  const inTenths = (unit: number) => Math.round((count * 10) / unit) / 10;
  const units = UNITS[getLocale()];
  let [size, sign] = [1, ''];
  if (count >= from) {
    for (const unit of units) {
      // 999,960 rounds to 1,000K, and that is 1M.
      if (inTenths(size) * size >= unit[0]) [size, sign] = unit;
    }
  }
  const rounded = size === 1 ? Math.round(count) : inTenths(size);
  return String(rounded).replace(/\B(?=(\d{3})+$)/g, ',') + sign;
}
