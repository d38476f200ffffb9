/*
 * Pins the sales figures in English, with the steps at 100 and 1000.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import { salesFigure } from './sales-figure';

beforeAll(() => changeLocale('en'));

test.each([
  [0, null],
  [57, '57'],
  [100, '100+'],
  [999, '900+'],
  [1000, '1K+'],
  [1234, '1.2K+'],
])('%d sales read %s', (count, figure) => {
  expect(salesFigure(count)).toBe(figure);
});
