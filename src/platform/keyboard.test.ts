/*
 * Checks the covered height for keyboards on a mocked screen 800 dp high.
 */
import { Dimensions } from 'react-native';

import { getKeyboardCoveredHeight } from './keyboard';

// First row: 800 - 500 = 300 beats 280. Last row: 450 exceeds 50 by more than 64, so 50 counts.
test.each([
  ['a keyboard with a bar of the system under it', 500, 280, 300],
  ['one that says it is higher than what is left of the screen', 500, 320, 320],
  ['one that has left the screen', 800, 280, 0],
  ['one that reaches up into our half of a split screen', 350, 50, 50],
])('%s', (_case, screenY, height, covered) => {
  const screen = { width: 400, height: 800, scale: 2, fontScale: 1 };
  jest.spyOn(Dimensions, 'get').mockReturnValue(screen);
  expect(getKeyboardCoveredHeight({ screenY, height })).toBe(covered);
});
