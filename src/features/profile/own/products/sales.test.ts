import { changeLocale, type SupportedLocale } from '@/lib/i18n/i18n';

import { productSales, soldLabel } from './sales';

test('what the product itself says goes before the sum of its variants', () => {
  const skus = [{ salesCount: 3 }, { salesCount: null }, { salesCount: 4 }];
  expect(productSales({ salesCount: 0, skus })).toBe(0);
  expect(productSales({ salesCount: null, skus })).toBe(7);
});

test.each<[SupportedLocale, number, string]>([
  ['en', 999, '999'],
  ['en', 1000, '1K+'],
  ['en', 1234, '1.2K+'],
  ['zh-Hans', 1500, '1500+'],
  ['zh-Hans', 12_345, '1.2万+'],
])('in %s, %s is %s', (locale, count, expected) => {
  changeLocale(locale);
  expect(soldLabel(count)).toBe(expected);
});
