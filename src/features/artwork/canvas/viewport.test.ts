/*
 * Checks that a zoom keeps the point between the fingers in place, and that the view stays within
 * its limits.
 */
import { UNZOOMED } from '@/components/ui/zoom-motion';

import { clampArtworkViewport, zoomArtworkViewport } from './viewport';

const side = 300;

// At twice the size, the point at 60 would move to 120, so the view shifts by −60.
test.each([
  ['about its middle', 0, 0, 2, { scale: 2, x: 0 }],
  ['about a point beside it, which stays', 60, 60, 2, { scale: 2, x: -60 }],
  ['and moves along with the fingers', 60, 80, 2, { scale: 2, x: -40 }],
  ['up to four times', 0, 0, 10, { scale: 4, x: 0 }],
  ['and never gets smaller than it was', 60, 90, 0.5, { scale: 1, x: 0 }],
])('two fingers enlarge the view %s', (_case, from, to, factor, expected) => {
  const [start, end] = [from, to].map((x) => ({ x, y: 0 }));
  expect(zoomArtworkViewport(UNZOOMED, start!, end!, factor, side, side)).toMatchObject(expected);
});

// The furthest shift is 300 × (scale − 1) / 2.
test.each([
  [2, 150],
  [4, 450],
])('at size %d the canvas covers its place', (scale, furthest) => {
  const moved = clampArtworkViewport({ scale, x: 999, y: -999 }, side, side);
  expect([moved.x, moved.y]).toEqual([furthest, -furthest]);
});
