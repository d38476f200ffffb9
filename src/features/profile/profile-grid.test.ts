import {
  GRID_GAP,
  GRID_PADDING,
  inWholePixels,
  resolveProfileGridColumnCount,
  resolveProfileGridItemSize,
} from './profile-grid';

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

test('in whole pixels, a row of cells never needs more than its room', () => {
  const pixelRatio = 420 / 160;
  for (let pixels = 900; pixels < 2600; pixels += 1) {
    const width = pixels / pixelRatio;
    const columns = resolveProfileGridColumnCount(width);
    const cell = inWholePixels(resolveProfileGridItemSize(width, columns), pixelRatio);
    const row = columns * cell + (columns - 1) * GRID_GAP + 2 * GRID_PADDING;
    expect(row).toBeLessThanOrEqual(width + 1e-9);
    expect(width - row).toBeLessThan(columns / pixelRatio + 1e-9);
  }
});
