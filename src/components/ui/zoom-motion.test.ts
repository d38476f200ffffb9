/*
 * Checks the zoom arithmetic as plain functions, without gestures or a screen. Points count from
 * the middle of the page, so negative values are ordinary.
 */
import { afterDoubleTap, afterPinch, pinch, UNZOOMED } from './zoom-motion';

const finger = { x: 100, y: -40 };
const zoomed = { scale: 2, x: 10, y: 20 };

// In the second case the scale becomes 2 * 1.5 = 3, and x becomes 100 + (10 - 100) * 1.5 = -35. At
// a limit, the move follows the growth that was allowed: factor 9 grows only from 2 to 5, so by
// 2.5.
test.each([
  ['grows around the fingers', UNZOOMED, 2, { scale: 2, x: -100, y: 40 }],
  ['goes on from where it was', zoomed, 1.5, { scale: 3, x: -35, y: 50 }],
  ['stops at the largest size', zoomed, 9, { scale: 5, x: -125, y: 110 }],
  ['stops at the whole picture', UNZOOMED, 0.3, { scale: 1, x: 0, y: 0 }],
])('a pinch %s', (_case, start, factor, expected) => {
  const result = pinch(start, factor, finger, finger);
  for (const key of ['scale', 'x', 'y'] as const) expect(result[key]).toBeCloseTo(expected[key]);
});

test('a caller can allow another largest size', () => {
  expect(pinch(zoomed, 9, finger, finger, 8).scale).toBe(8);
});

test('fingers that move together carry the picture along', () => {
  expect(pinch(zoomed, 1, finger, { x: 130, y: -60 })).toEqual({ scale: 2, x: 40, y: 0 });
});

// 1.08 is below the limit of 1.1, so the shift of 5 is dropped along with the scale.
test.each([
  [1.08, UNZOOMED],
  [1.2, { scale: 1.2, x: 5, y: 5 }],
])('a pinch that ends at %p', (scale, expected) => {
  expect(afterPinch({ scale, x: 5, y: 5 })).toEqual(expected);
});

test('a double tap zooms in on its place, and a second one out again', () => {
  const near = afterDoubleTap(UNZOOMED, { x: 150, y: 0 });
  // x is 150 * (1 - 2.5) = -225. y comes out as -0, which Jest tells apart from 0.
  expect(near).toMatchObject({ scale: 2.5, x: -225 });
  expect(afterDoubleTap(near, { x: 0, y: 0 })).toEqual(UNZOOMED);
});
