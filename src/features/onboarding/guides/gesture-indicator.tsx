/*
 * Draws a looping picture of a tap, swipe or drag over the middle of a guide's anchor, and lets
 * touches through. The dots and rings run their own `useCycle`, a shared value that climbs from 0
 * to 1, and turn it into a style: the dots through `usePath` and `dotTransform`, the rings by a
 * formula of their own. Delays set the copies apart in time. Once mounted, the motion needs no
 * React render, since the styles read the shared value in worklets.
 */
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  type EasingFunction,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';

import { dotTransform } from './gesture-motion';
import type { Rect } from './guide-store';
import type { GuideGesture } from './guide-table';

const BOX = 120;
/**
 * One loop per gesture, in milliseconds. A trail dot uses the same duration as the fingertip, so
 * its lag stays the same from loop to loop.
 */
const CYCLE_MS = { tap: 1600, swipe: 1900, drag: 2400 };
const RING_MS = 1400;

type GestureIndicatorProps = { gesture?: GuideGesture; rect: Rect };

/** Plays the gesture that a guide asks for, over the middle of its anchor. */
export function GestureIndicator({ gesture, rect }: GestureIndicatorProps) {
  if (!gesture) return null;
  // Taking half of BOX from the anchor's middle centres the square on it: x 10 and width 50 give
  // 10 + 25 - 60 = -25, so the square may reach past the window's edge.
  const left = rect.x + rect.width / 2 - BOX / 2;
  const top = rect.y + rect.height / 2 - BOX / 2;
  return (
    <View
      aria-hidden
      className="absolute items-center justify-center"
      pointerEvents="none"
      style={{ left, top, width: BOX, height: BOX }}
      testID="gesture-indicator"
    >
      {gesture === 'tap' && (
        <>
          <SoftRing delay={0} />
          <SoftRing delay={RING_MS / 2} />
        </>
      )}
      {gesture === 'swipe' && (
        <View className="absolute inset-x-1 flex-row justify-between">
          <Icon as={CaretLeftIcon} className="text-white/65" size={18} />
          <Icon as={CaretRightIcon} className="text-white/65" size={18} />
        </View>
      )}
      {gesture !== 'tap' && (
        <>
          <TrailDot className="size-2.5 bg-white/32" delay={110} gesture={gesture} />
          <TrailDot className="size-[7px] bg-white/16" delay={220} gesture={gesture} />
        </>
      )}
      <FingertipDot gesture={gesture} />
    </View>
  );
}

/** From 0 to 1, again and again. */
function useCycle(duration: number, delay = 0, easing: EasingFunction = Easing.linear) {
  const progress = useSharedValue(0);
  useEffect(() => {
    progress.set(0);
    // The delay wraps the repeat, so it is waited for once and not before each round. A count of
    // -1 never ends, and each round starts again at 0 instead of running back.
    progress.set(withDelay(delay, withRepeat(withTiming(1, { duration, easing }), -1)));
    // An endless animation has to be stopped when the component goes or its timing changes.
    return () => cancelAnimation(progress);
  }, [progress, duration, delay, easing]);
  return progress;
}

const usePath = (gesture: GuideGesture, progress: SharedValue<number>, hasScale: boolean) =>
  useAnimatedStyle(() => {
    const { x, y, scale } = dotTransform(gesture, progress.get());
    return {
      transform: [{ translateX: x }, { translateY: y }, { scale: hasScale ? scale : 1 }],
    };
  });

function FingertipDot({ gesture }: { gesture: GuideGesture }) {
  const style = usePath(gesture, useCycle(CYCLE_MS[gesture]), true);
  return (
    <Animated.View
      className="size-11 items-center justify-center rounded-full bg-white/10"
      style={[styles.halo, style]}
    >
      <View className="size-[30px] items-center justify-center rounded-full bg-white/22">
        <View
          className="size-3.5 rounded-full border border-black/12 bg-white/98"
          style={styles.halo}
        />
      </View>
    </Animated.View>
  );
}

type TrailDotProps = { gesture: GuideGesture; delay: number; className: string };

function TrailDot({ gesture, delay, className }: TrailDotProps) {
  const style = usePath(gesture, useCycle(CYCLE_MS[gesture], delay), false);
  return <Animated.View className={cn('absolute rounded-full', className)} style={style} />;
}

/**
 * Made once out here, because `useCycle` restarts its animation when the identity of `easing`
 * changes.
 */
const EASE_OUT = Easing.out(Easing.quad);

function SoftRing({ delay }: { delay: number }) {
  const progress = useCycle(RING_MS, delay, EASE_OUT);
  // A ring grows from 0.35 to 1.9 times its size while its opacity falls from 0.28 to 0, so it has
  // faded out when it jumps back to the start.
  const style = useAnimatedStyle(() => ({
    opacity: 0.28 * (1 - progress.get()),
    transform: [{ scale: 0.35 + 1.55 * progress.get() }],
  }));
  return (
    <Animated.View
      className="absolute size-14 rounded-full border border-white/40 bg-white/85"
      style={style}
    />
  );
}

const styles = StyleSheet.create({
  // What it points at can be as white as it is.
  halo: { boxShadow: '0 0 10px rgba(10, 8, 16, 0.5)' },
});
