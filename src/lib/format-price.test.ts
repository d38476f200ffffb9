import { formatProductCardPrice } from './format-price';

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
