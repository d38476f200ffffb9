/*
 * Checks the height of the sheet in a window of 700, where it may lie between 385 and 630.
 */
import { getSkuSheetHeight } from './sku-sheet-height';

const sheet = { windowHeight: 700, bottomInset: 24, mode: 'buy' } as const;

// The first row is 249 + 24 + 300 + 8 = 581; the cart has 200 in place of 249, hence 532.
test.each([
  ['as high as the options need', { ...sheet, optionsHeight: 300 }, 581],
  ['without an address it needs less', { ...sheet, mode: 'cart', optionsHeight: 300 }, 532],
  ['never very low', { ...sheet, optionsHeight: 50 }, 385],
  ['never over the whole screen', { ...sheet, optionsHeight: 900 }, 630],
  ['at its highest until the options are measured', { ...sheet, optionsHeight: undefined }, 630],
] as const)('%s', (_case, input, expected) => {
  // The limits are fractions of the window height, so rounding in floating point has to be allowed
  // for.
  expect(getSkuSheetHeight(input)).toBeCloseTo(expected);
});
