/*
 * Checks how the list moves its rows by reading the layout transition off a rendered row and
 * stepping it by hand, with no real clock or device.
 */
import { render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';

import { SlidingList } from './sliding-list';

// Only the reduced-motion hook is replaced, so the transitions under test are the real ones.
jest.mock('react-native-reanimated', () => ({
  ...jest.requireActual('react-native-reanimated'),
  __esModule: true,
  useReducedMotion: jest.fn(() => false),
}));

const draw = () =>
  render(<SlidingList data={['a']} renderItem={() => <View testID="row" />} testID="list" />);

/** How a row gets to its new place. */
const way = () => screen.getByTestId('row').parent!.props.layout;

test('rows that are out of sight stay where Android can still move them', async () => {
  await draw();
  expect(screen.getByTestId('list').props.removeClippedSubviews).toBe(false);
});

test.each([60, 30])('at %d frames a second, a row comes to rest in its place', async (frames) => {
  await draw();
  // Builds the transition for a row that moves from 0 to 100 and keeps only its vertical part.
  const { originY } = way().build()({ currentOriginY: 0, targetOriginY: 100 }).animations;
  originY.onStart(originY, 0, 0);
  // `onFrame` returns true on the step that ends the animation, and the loop stops before storing
  // it. `drawn` is thus the last position before the end, which must be within 0.5 of 100 to avoid
  // a visible jump.
  let drawn = 0;
  // Android draws every step but the last.
  for (let now = 0; !originY.onFrame(originY, now); now += 1000 / frames) drawn = originY.current;
  expect(Math.abs(drawn - 100)).toBeLessThan(0.5);
});

test('without animations, a row is in its place at once', async () => {
  // Its way would be a single step.
  jest.mocked(useReducedMotion).mockReturnValue(true);
  await draw();
  expect(way()).toBeUndefined();
});
