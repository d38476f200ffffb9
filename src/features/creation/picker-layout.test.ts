import { getImageLibraryViewportHeight, mixByTime } from './picker-layout';

test.each([
  [360, 3, 360],
  [360, 3.5, 425.33],
])('in a width of %p, %p rows are %p high', (width, rows, height) => {
  expect(getImageLibraryViewportHeight(width, rows)).toBeCloseTo(height, 2);
});

describe('materials between photos', () => {
  const materials = ['2026-03-02', 'soon', '2026-03-01'].map((createdAt) => ({ createdAt }));
  const photos = ['2026-03-03', '2026-03-02', '1970-01-01'].map((date) => ({
    creationTime: Date.parse(date),
  }));
  const [newest, second, oldest] = photos;
  const [sameDay, undated, dayBefore] = materials;

  test('stand by their time, and one without a date comes last', () => {
    expect(mixByTime(materials, photos, false)).toEqual([
      ...[newest, sameDay, second, dayBefore, oldest, undated],
    ]);
  });

  test('wait for older photos that are still to be read', () => {
    const firstPage = [newest!, second!];
    expect(mixByTime(materials, firstPage, true)).toEqual([newest, sameDay, second]);
    expect(mixByTime(materials, [], true)).toEqual([sameDay, dayBefore, undated]);
  });
});
