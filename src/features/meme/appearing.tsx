import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

const FULL = { duration: 240, easing: Easing.out(Easing.cubic) };
const FIRST_SCALE = 0.96;

/** Lets a finished picture step forward. */
export function Appearing({ style, ...props }: ViewProps) {
  const progress = useSharedValue(0);
  useEffect(() => progress.set(withTiming(1, FULL)), [progress]);
  const motion = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ scale: FIRST_SCALE + (1 - FIRST_SCALE) * progress.get() }],
  }));
  return <Animated.View style={[style, motion]} {...props} />;
}
