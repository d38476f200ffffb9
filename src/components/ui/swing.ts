import { useEffect } from 'react';
import {
  cancelAnimation,
  Easing,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

import { useIsInFront } from '@/lib/app-in-front';

/** Goes from 0 to 1 and back while the app is in front; with reduced motion it rests. */
export function useSwing(duration: number) {
  const progress = useSharedValue(0);
  const isInFront = useIsInFront();
  useEffect(() => {
    if (!isInFront) return;
    const swing = { duration, easing: Easing.inOut(Easing.ease) };
    progress.set(withRepeat(withTiming(1, swing), -1, true));
    return () => {
      cancelAnimation(progress);
      progress.set(0);
    };
  }, [isInFront, duration, progress]);
  return progress;
}
