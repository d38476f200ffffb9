import { useLingui } from '@lingui/react';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { segmentOf } from './quiz-progress';

const STEP = { duration: 200 };

/** One bar for every ten questions. */
export function SegmentedProgress({ index, total }: { index: number; total: number }) {
  const { _ } = useLingui();
  const { current, count, fill } = segmentOf(index, total);
  const shown = useSharedValue(0);
  const lastSegment = useRef(current);
  useEffect(() => {
    // Another bar begins at its own place, and does not grow out of the last one's.
    shown.set(lastSegment.current === current ? withTiming(fill, STEP) : fill);
    lastSegment.current = current;
  }, [shown, current, fill]);
  const width = useAnimatedStyle(() => ({ width: `${shown.get() * 100}%` }));
  return (
    <View
      accessibilityLabel={_('1NWjXJ' /* Question {0}/{1} */, { 0: index + 1, 1: total })}
      accessible
      aria-valuemax={total}
      aria-valuemin={0}
      aria-valuenow={index + 1}
      className="flex-row gap-1"
      role="progressbar"
    >
      {Array.from({ length: count }, (_item, segment) => (
        <View key={segment} className="h-1.5 flex-1 overflow-hidden rounded-full bg-secondary">
          {segment < current && <View className="h-full rounded-full bg-primary" />}
          {segment === current && (
            <Animated.View className="h-full rounded-full bg-primary" style={width} />
          )}
        </View>
      ))}
    </View>
  );
}
