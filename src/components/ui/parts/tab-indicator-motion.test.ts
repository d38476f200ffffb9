import { placeTabIndicator, tabCentres } from './tab-indicator-motion';

const centres = tabCentres([40, 60, 20]);

test('nothing is placed before every tab is measured', () => {
  expect(centres).toEqual([20, 82, 134]);
  expect(tabCentres([40, undefined])).toEqual([]);
  expect(placeTabIndicator([], 0).opacity).toBe(0);
});

test.each([
  ['on a tab', 1, true, 82, 1],
  ['half-way between two', 0.5, true, 51, 1.4],
  ['half-way with reduced motion', 0.5, false, 51, 1],
  ['pulled beyond the first', -0.2, true, 20, 1],
  ['pulled beyond the last', 2.3, true, 134, 1],
])('%s', (_case, progress, stretches, centre, stretch) => {
  const place = placeTabIndicator(centres, progress, stretches);
  expect(place.x + 11).toBeCloseTo(centre);
  expect(place.stretch).toBeCloseTo(stretch);
});
