/*
 * Pins down the page offset arithmetic with plain numbers: where a page stands under the header,
 * how high its content must be, and which neighbour a swipe uncovers.
 */
import {
  getCollapsibleScrollableContentMinHeight,
  resolveCollapsiblePageOffset,
  revealedPage,
} from './page-offsets';

// Columns are the header's offset, the page's own, the collapse distance and the result.
test.each([
  ['a header half gone takes the page along', 50, 300, 120, 50],
  ['a page further down keeps its place', 200, 300, 120, 300],
  ['one above the line comes to it', 200, 40, 120, 120],
  ['on the line the header counts as gone', 120, 0, 120, 120],
  ['pulled beyond its top, a page is at its top', -10, 5, 120, 0],
])('%s', (_case, header, own, collapse, expected) => {
  expect(resolveCollapsiblePageOffset(header, own, collapse)).toBe(expected);
});

test('the shortest page is a whole number high, and never shorter than its window', () => {
  expect(getCollapsibleScrollableContentMinHeight(700.2, 150.5)).toBe(851);
  expect(getCollapsibleScrollableContentMinHeight(700, -5)).toBe(700);
});

// With four pages, 3.1 points to page 4, which does not exist, hence -1.
test.each([
  ['to the next page', 1.2, 1, 2],
  ['back to the one before', 0.8, 1, 0],
  ['beyond the last', 3.1, 3, -1],
  ['at rest', 1, 1, -1],
])('a finger moves %s', (_case, progress, active, expected) => {
  expect(revealedPage(progress, active, 4)).toBe(expected);
});
