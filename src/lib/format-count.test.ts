import { formatCount } from './format-count';
import { changeLocale, type SupportedLocale } from './i18n/i18n';

test.each<[SupportedLocale, number, string, number]>([
  ['en', 0, '0', 0],
  ['en', 999, '999', 0],
  ['en', 1000, '1K', 0],
  ['en', 1150, '1.2K', 0],
  ['en', 1549, '1.5K', 0],
  ['en', 999_949, '999.9K', 0],
  ['en', 999_960, '1M', 0],
  ['en', 9999, '9,999', 10_000],
  ['en', 10_000, '10K', 10_000],
  ['zh-Hans', 9999, '9,999', 0],
  ['zh-Hans', 10_000, '1万', 0],
  ['zh-Hans', 11_500, '1.2万', 0],
  ['zh-Hans', 150_000, '15万', 0],
  ['zh-Hans', 99_999_999, '1亿', 0],
  ['zh-Hant', 120_000_000, '1.2億', 0],
])('in %s, %s is %s', (locale, count, text, from) => {
  changeLocale(locale);
  expect(formatCount(count, { from })).toBe(text);
});
