import { createMockupCanvasScale, swipeStep } from './swipe';

test.each([
  ['just too short', -44, 0, 0],
  ['long enough', -45, 0, 1],
  ['to the right', 45, 0, -1],
  ['short and quick', 15, 521, -1],
  ['short and not quick enough', -15, -520, 0],
  ['forth, and quickly back', -45, 600, 1],
])('a swipe %s', (_case, travel, velocity, expected) => {
  expect(swipeStep(travel, velocity)).toBe(expected);
});

test.each([
  [750, 52],
  [0, 26],
  [-375, 26],
  [NaN, 26],
])('on a gallery %s wide, a photograph shifts by %s', (width, expected) => {
  expect(createMockupCanvasScale(width).toCanvas(26)).toBe(expected);
});
