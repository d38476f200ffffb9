/*
 * Draws a progress bar whose filled part springs to each new value, while screen readers get the
 * rounded number at once.
 */
import { View, type ViewProps } from 'react-native';
import Animated, { interpolate, useAnimatedStyle, withSpring } from 'react-native-reanimated';

import { cn } from './class-names';

export type ProgressProps = ViewProps & {
  /** From 0 to 100. */
  value?: number | null;
  indicatorClassName?: string;
};

export function Progress({ value, className, indicatorClassName, ...props }: ProgressProps) {
  // Null and undefined count as 0.
  const progress = value ?? 0;
  const width = useAnimatedStyle(() => {
    // A sliver stays visible at 0.
    const percent = interpolate(progress, [0, 100], [1, 100], 'clamp');
    // For a value of 50 the width is 50.5%, as 0 to 100 is mapped onto 1 to 100; 130 is clamped to
    // 100%. The spring stops at its target instead of swinging past it.
    return { width: withSpring(`${percent}%`, { overshootClamping: true }) };
  }, [progress]);
  return (
    <View
      accessible
      aria-valuemax={100}
      aria-valuemin={0}
      aria-valuenow={Math.min(100, Math.max(0, Math.round(progress)))}
      role="progressbar"
      className={cn(
        'relative h-2 w-full overflow-hidden rounded-full bg-surface-selected-brand',
        className,
      )}
      {...props}
    >
      <Animated.View
        className={cn('h-full rounded-full bg-control-brand', indicatorClassName)}
        style={width}
      />
    </View>
  );
}
