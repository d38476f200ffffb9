/*
 * Pins how price texts and sales counts are shortened, with the number format passed in.
 */
import { formatCount } from '@/lib/format-count';
import { i18n } from '@/lib/i18n/i18n';

import { salesFigure, shortPrice } from './figures';

// Only zeros at the end of the decimals go: 129.05 keeps its inner one, and 100 has no decimals at
// all.
test.each([
  ['129.00', '129'],
  ['129.50', '129.5'],
  ['129.05', '129.05'],
  ['100', '100'],
  ['0.00', '0'],
])('a price of %s reads %s', (price, short) => {
  expect(shortPrice(price)).toBe(short);
});

test.each([
  [0, null],
  [57, '57'],
  [100, '100+'],
  [999, '900+'],
  [1000, '1K+'],
  [1234, '1.2K+'],
])('%d sales read %s', (count, figure) => {
  i18n.activate('en');
  expect(salesFigure(count, formatCount)).toBe(figure);
});
