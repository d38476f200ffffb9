import { draggedOffset, restingOffset } from './swipe';

test.each([
  ['a short drag closes again', 0, -36, 0, 0],
  ['a longer one opens', 0, -40, 0, -72],
  ['a quick flick opens', 0, -12, -600, -72],
  ['it cannot be pulled off the screen', 0, -200, 0, -72],
  ['nor to the right', 0, 80, 0, 0],
  ['an open row closes', -72, 50, 0, 0],
])('%s', (_case, start, translation, velocity, rest) => {
  const offset = draggedOffset(start, translation);
  expect(offset).toBeGreaterThanOrEqual(-108);
  expect(offset).toBeLessThanOrEqual(0);
  expect(restingOffset(offset, velocity)).toBe(rest);
});
