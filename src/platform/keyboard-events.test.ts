import { DeviceEventEmitter } from 'react-native';

import { onKeyboardChange } from './keyboard-events';

test('a keyboard that grows is reported again, and one that floats covers nothing', () => {
  const heights: (number | undefined)[] = [];
  const stop = onKeyboardChange((keyboard) => heights.push(keyboard?.height));
  const stand = (height: number) =>
    DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { height, screenY: 700 } });
  stand(280);
  stand(340);
  // The system's bar below it counts as a part of each keyboard.
  stand(-24);
  stop();
  stand(300);
  expect(heights).toEqual([280, 340, undefined]);
});
