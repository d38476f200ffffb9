/*
 * Checks the rounding of price texts and the font size of short and long ones.
 */
import { formatMockupPrice, priceFontSize } from './price';

test.each([
  [99, '99'],
  [89.5, '89.50'],
  [89.999, '90.00'],
])('%s is shown as %s', (price, expected) => {
  expect(formatMockupPrice(price)).toBe(expected);
});

test('a long price is drawn smaller, and a short one no larger than others', () => {
  expect(priceFontSize('99', 47)).toBe(24);
  // Six figures and a point take 4.58 shares, and 47 / 4.58 rounds down to 10.
  expect(priceFontSize('1299.50', 47)).toBeLessThan(13);
});
