import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { Typography } from '@/components/ui/typography';

import { draggedOffset, restingOffset } from './swipe';

const MOTION = { duration: 200 };

type SwipeToDeleteProps = { children: ReactNode; onDelete: () => void; enabled?: boolean };

/** A row that slides to the left and uncovers a button. */
export function SwipeToDelete({ children, onDelete, enabled = true }: SwipeToDeleteProps) {
  const { _ } = useLingui();
  const offset = useSharedValue(0);
  const start = useSharedValue(0);
  const atTouchDown = useSharedValue(0);

  const pan = Gesture.Pan()
    .enabled(enabled)
    .activeOffsetX([-10, 10])
    .failOffsetY([-5, 5])
    // The package counts only from the moment at which the drag is recognised.
    .onBegin(({ absoluteX }) => atTouchDown.set(absoluteX))
    .onStart(() => {
      start.set(offset.get());
    })
    .onUpdate(({ absoluteX }) => {
      offset.set(draggedOffset(start.get(), absoluteX - atTouchDown.get()));
    })
    .onEnd(({ velocityX }, isDone) => {
      const rest = isDone ? restingOffset(offset.get(), velocityX) : start.get();
      offset.set(withTiming(rest, MOTION));
    });

  const sliding = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  const uncovered = useAnimatedStyle(() => ({
    width: Math.max(0, -offset.get()),
    // Neither the keyboard nor a screen reader finds the button while it is covered.
    display: offset.get() < 0 ? 'flex' : 'none',
  }));

  return (
    <View className="overflow-hidden">
      <Animated.View className="absolute inset-y-0 right-0 bg-destructive" style={uncovered}>
        <Pressable
          className="flex-1 items-center justify-center active:opacity-pressed"
          onPress={() => {
            offset.set(withTiming(0, MOTION));
            onDelete();
          }}
          role="button"
        >
          <Typography
            className="text-sm text-destructive-foreground"
            numberOfLines={1}
            weight="bold"
          >
            {_('tGxdbR' /* Delete */)}
          </Typography>
        </Pressable>
      </Animated.View>
      {/* In a browser, the list would no longer scroll under a finger that begins on a row. */}
      <GestureDetector gesture={pan} touchAction="pan-y">
        <Animated.View className="bg-card" style={sliding}>
          {children}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}
