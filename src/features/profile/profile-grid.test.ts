import { resolveProfileGridColumnCount, resolveProfileGridItemSize } from './profile-grid';

test.each([
  [390, 'standard', 2, 179.5],
  [390, 'dense', 3, 117.33],
  [599, 'dense', 3, 187],
  [600, 'standard', 3, 187.33],
  [840, 'dense', 6, 130.17],
  [24, 'standard', 2, 0],
] as const)('a %s wide, %s grid has %s columns of %s', (width, density, columns, size) => {
  expect(resolveProfileGridColumnCount(width, density)).toBe(columns);
  expect(resolveProfileGridItemSize(width, columns)).toBeCloseTo(size);
});
