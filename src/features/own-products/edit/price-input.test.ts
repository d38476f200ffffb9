import { cleanPriceText, findPriceFault, priceBoundLabel } from './price-input';

test.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.23'],
  ['¥ 99.5', '99.5'],
  ['1,280', '1280'],
  ['12.', '12.'],
  ['05', '5'],
  ['0.5', '0.5'],
  ['00.5', '.5'],
  ['00', ''],
])('%s becomes %s', (typed, expected) => {
  expect(cleanPriceText(typed)).toBe(expected);
});

test.each([
  [' ', 9.9, 199, 'missing'],
  ['.', 9.9, 199, 'unreadable'],
  ['0.00', 0, null, 'not-positive'],
  ['200', 9.9, 199, 'too-high'],
  // A bound that contradicts the other: the upper one is told.
  ['15', 20, 10, 'too-high'],
  ['9.8', 9.9, 199, 'too-low'],
  ['9.90', 9.9, 199, null],
  ['12.', 9.9, 199, null],
  ['12.10', 12.100000000000001, 199, null],
  ['100000', 0, undefined, null],
])('%s between %s and %s: %s', (text, min, max, fault) => {
  expect(findPriceFault(text, priceBoundLabel(min), priceBoundLabel(max))).toBe(fault);
});
