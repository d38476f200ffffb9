import { type AnimationObject, withTiming } from 'react-native-reanimated';

import { SHEET_MOTION } from './motion';

test('a sheet that is let go does not start the wrong way', () => {
  const top = withTiming(100, SHEET_MOTION) as unknown as AnimationObject<number>;
  top.onStart(top, 0, 1000, null);
  // A finger leaves after its frame has begun, and the first step counts from there.
  top.onFrame(top, 995);
  expect(top.current).toBe(0);
});
