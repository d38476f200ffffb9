/*
 * Pins down how a price is shown and what an amount field keeps of typed text.
 */
import { cleanAmount, formatProductCardPrice } from './money';

test.each([
  [12, '12'],
  [100, '100'],
  [12.5, '12.5'],
  [19.99, '19.99'],
  [9.999, '10'],
  [0.004, '0'],
  [1.125, '1.13'],
])('%d is shown as %s', (amount, text) => {
  expect(formatProductCardPrice(amount)).toBe(text);
});

test.each([
  ['¥123.456', '123.45'],
  ['1,280', '1280'],
  ['1.2.3', '1.23'],
  ['-5', '5'],
  ['05', '5'],
  ['00', '0'],
  ['007.1', '7.1'],
  ['0.5', '0.5'],
  ['00.5', '0.5'],
  ['5.', '5.'],
  ['.5', '.5'],
  ['１２', ''],
])('of %s a field for an amount keeps "%s"', (typed, kept) => {
  expect(cleanAmount(typed)).toBe(kept);
});
