import { getImageLibraryViewportHeight, mergeByTime, timeOf } from './picker-layout';

test.each([
  [360, 3, 360],
  [360, 3.5, 425.33],
])('in a width of %p, %p rows are %p high', (width, rows, height) => {
  expect(getImageLibraryViewportHeight(width, rows)).toBeCloseTo(height, 2);
});

test('materials and photos stand in one order, and one without a date comes last', () => {
  const materials = ['2026-03-02', 'soon', '2026-03-01'];
  const photos = [Date.parse('2026-03-03'), Date.parse('2026-03-02'), 0];
  expect(mergeByTime(materials, timeOf, photos, timeOf)).toEqual([
    photos[0],
    ...['2026-03-02', photos[1], '2026-03-01', 0, 'soon'],
  ]);
});
