/*
 * Draws placeholders for loading content, and pulses them either one by one or together.
 * `SkeletonPulseGroup` animates a single wrapper and tells the skeletons inside through a context,
 * so that they default to standing still and do not fade twice. The pulse runs as a Reanimated
 * shared value and stops while the app is not in front.
 */
import { Skeleton as KitSkeleton } from 'heroui-native/skeleton';
import { createContext, useContext, useEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

import { useIsInFront } from '@/lib/app-in-front';

import { hasCornerClass } from './class-names';

const FAINTEST = 0.62;
const FADE = { duration: 1000, easing: Easing.inOut(Easing.ease) };

const InsideGroupContext = createContext(false);

/** An opacity that breathes while the app is in front; with reduced motion it rests at 1. */
function usePulse(active: boolean) {
  const isInFront = useIsInFront();
  const opacity = useSharedValue(1);
  useEffect(() => {
    // Nothing needs undoing here: the cleanup of the previous run has already stopped the pulse.
    if (!active || !isInFront) return;
    // Repeats without end and reverses each time: one second from 1 down to 0.62, one second back.
    opacity.set(withRepeat(withTiming(FAINTEST, FADE), -1, true, undefined, ReduceMotion.System));
    // Resetting to 1 keeps a stopped skeleton from staying half faded, and lets the next pulse
    // swing from full opacity again.
    return () => {
      cancelAnimation(opacity);
      opacity.set(1);
    };
  }, [active, isInFront, opacity]);
  return useAnimatedStyle(() => ({ opacity: opacity.get() }));
}

export type SkeletonProps = ViewProps & {
  /** Inside a group, skeletons stand still and the group pulses. */
  variant?: 'pulse' | 'shimmer' | 'none';
  animation?: 'disable-all';
};

/** The outline of something that is still loading. */
export function Skeleton({ variant, animation, className, ...props }: SkeletonProps) {
  const isInsideGroup = useContext(InsideGroupContext);
  const corners = hasCornerClass(className) ? '' : 'rounded-md';
  const shape = `bg-secondary! ${corners} ${className ?? ''}`;
  // `animation` beats everything, then an explicit `variant`, then the group. A skeleton with
  // `variant="pulse"` therefore pulses even inside a group, on top of the group's own fade.
  const motion = animation ? 'none' : (variant ?? (isInsideGroup ? 'none' : 'pulse'));
  if (motion === 'shimmer') return <KitSkeleton className={shape} variant="shimmer" {...props} />;
  if (motion === 'pulse') return <PulsingView className={shape} {...props} />;
  return <View className={shape} {...props} />;
}

/**
 * A component of its own, because `Skeleton` returns early for other kinds and a hook may not be
 * called conditionally.
 */
function PulsingView({ style, ...props }: ViewProps) {
  return <Animated.View style={[style, usePulse(true)]} {...props} />;
}

/** Lets everything inside it pulse by one clock. */
export function SkeletonPulseGroup({
  active = true,
  style,
  children,
  ...props
}: ViewProps & { active?: boolean }) {
  return (
    <Animated.View style={[style, usePulse(active)]} {...props}>
      <InsideGroupContext value={true}>{children}</InsideGroupContext>
    </Animated.View>
  );
}
