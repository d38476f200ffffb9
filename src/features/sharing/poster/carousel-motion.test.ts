import { draggedOffset, restingCard } from './carousel-motion';

test.each([
  ['follows the finger', 100, -50, 150],
  ['gives way a little before the first card', 0, 50, -15],
  ['and behind the last one', 600, -50, 615],
])('a drag %s', (_case, start, translation, expected) => {
  expect(draggedOffset(start, translation, 600)).toBeCloseTo(expected);
});

test.each([
  ['slowly, it rests on the nearest card', 160, -300, 1],
  ['a flick leads to the one after the nearest', 160, -301, 2],
  ['or to the one before', 160, 301, 0],
  ['never past the last', 620, -900, 2],
  ['never past the first', -20, 900, 0],
])('let go %s', (_case, offset, velocity, expected) => {
  expect(restingCard(offset, velocity, 300, 3)).toBe(expected);
});
