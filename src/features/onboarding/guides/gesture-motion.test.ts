/*
 * Pins the place and scale that `dotTransform` gives at chosen points of a cycle, with
 * `toBeCloseTo` because Math.sin and Math.cos do not land exactly on zero.
 */
import { dotTransform } from './gesture-motion';

test.each([
  ['tap', 0, { x: 0, y: 0, scale: 1 }],
  ['tap', 0.2, { x: 0, y: 0, scale: 0.86 }],
  ['tap', 0.5, { x: 0, y: 0, scale: 1 }],
  ['swipe', 0.25, { x: 22, y: 0, scale: 1 }],
  ['drag', 0.25, { x: 0, y: 10, scale: 1 }],
  ['drag', 0.5, { x: -18, y: 0, scale: 1 }],
] as const)('a %s at %d of its cycle', (gesture, progress, expected) => {
  const { x, y, scale } = dotTransform(gesture, progress);
  expect(x).toBeCloseTo(expected.x);
  expect(y).toBeCloseTo(expected.y);
  expect(scale).toBeCloseTo(expected.scale);
});
