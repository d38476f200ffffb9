import { findPriceFault, priceBoundLabel } from './price-input';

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
