/*
 * Compares exact index lists, so the order in which corners are cut is fixed along with the shape.
 */
import type { Point } from './quad';
import { triangulatePolygon } from './triangulate-polygon';

// For the square, corner 0 goes first as 3, 0, 1, and the remaining 1, 2, 3 form the last
// triangle. The reversed square is walked backwards, from point 3.
test.each<[string, Point[], number[]]>([
  [
    'a square',
    [
      [0, 0],
      [1, 0],
      [1, 1],
      [0, 1],
    ],
    [3, 0, 1, 1, 2, 3],
  ],
  [
    'a square the other way round',
    [
      [0, 1],
      [1, 1],
      [1, 0],
      [0, 0],
    ],
    [0, 3, 2, 2, 1, 0],
  ],
  [
    'an L, whose inner corner hides one',
    [
      [0, 0],
      [2, 0],
      [2, 1],
      [1, 1],
      [1, 2],
      [0, 2],
    ],
    [0, 1, 2, 0, 2, 3, 5, 0, 3, 3, 4, 5],
  ],
  [
    'points on one line',
    [
      [0, 0],
      [1, 0],
      [2, 0],
      [3, 0],
    ],
    [0, 1, 2, 0, 2, 3],
  ],
  [
    'two points',
    [
      [0, 0],
      [1, 0],
    ],
    [],
  ],
])('%s', (_case, points, expected) => {
  expect(triangulatePolygon(points)).toEqual(expected);
});
