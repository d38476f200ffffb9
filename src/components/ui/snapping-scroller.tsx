import {
  Children,
  isValidElement,
  type ReactNode,
  type Ref,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  type LayoutChangeEvent,
  type ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedProps,
  useAnimatedReaction,
  useAnimatedScrollHandler,
  useReducedMotion,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { snapping, useScrollPhases } from '@/platform/scroll-phases';

import { createSnapMotion } from './parts/snap-motion';

export type SnappingScrollerHandle = {
  /** Animated unless told otherwise, or unless the system asks for reduced motion. */
  scrollToIndex: (index: number, options?: { animated?: boolean }) => void;
};

type SnappingScrollerProps = {
  ref?: Ref<SnappingScrollerHandle>;
  /** One element for each item. */
  children: ReactNode;
  /** From one item to the next: the width of a page, the height of a row. */
  itemSize: number;
  initialIndex?: number;
  vertical?: boolean;
  /** A swipe moves by one item, however fast it is. */
  paging?: boolean;
  /** Space before the first and after the last item, so that these can reach the middle. */
  edgeInset?: number;
  /** Renders only the items that are at most this far from the current one. */
  reach?: number;
  /** Keeps the user from moving the content, from the UI thread. */
  isHeld?: SharedValue<boolean>;
  /** The position in items, written on the UI thread while the content moves. */
  progress?: SharedValue<number>;
  /** The item nearest to the resting place has changed, also while the content still moves. */
  onIndexChange?: (index: number) => void;
  onDragStart?: () => void;
  /** The content rests where a drag or the last `scrollToIndex` has led it. */
  onRest?: (index: number) => void;
  className?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** A row or column that always comes to rest on one of its items. */
export function SnappingScroller({
  ref,
  children,
  itemSize,
  initialIndex = 0,
  vertical = false,
  paging = true,
  edgeInset = 0,
  reach = Infinity,
  isHeld,
  progress,
  onIndexChange,
  onDragStart,
  onRest,
  className,
  style,
  testID,
}: SnappingScrollerProps) {
  const scrollView = useRef<ScrollView>(null);
  const [motion] = useState(() => createSnapMotion(initialIndex));
  const [center, setCenter] = useState(initialIndex);
  const reduceMotion = useReducedMotion();
  const ownProgress = useSharedValue(initialIndex);
  const position = progress ?? ownProgress;

  const scrollTo = (index: number, animated: boolean) => {
    const offset = index * itemSize;
    scrollView.current?.scrollTo(vertical ? { y: offset, animated } : { x: offset, animated });
  };

  // Also the way to the first item: not every platform starts at a given offset.
  const returnToItem = () => {
    const endsGlide = motion.heading() !== null;
    const index = motion.jump();
    scrollTo(index, false);
    if (endsGlide) onRest?.(index);
  };
  const followSize = useEffectEvent(returnToItem);
  useLayoutEffect(() => {
    // Only another size moves the items away from where they rest.
    if (itemSize > 0) followSize();
  }, [itemSize]);

  // Android scrolls before it lays out what was drawn with it, and gets no further than the old content.
  const followContent = () => {
    const index = motion.resting();
    if (index !== null) scrollTo(index, false);
  };

  // In a browser, one that is made beneath another screen cannot move before that has gone.
  const isShown = useRef(false);
  const watchSize = ({ nativeEvent }: LayoutChangeEvent) => {
    const wasShown = isShown.current;
    isShown.current = nativeEvent.layout.width > 0;
    if (isShown.current && !wasShown) returnToItem();
  };

  useImperativeHandle(ref, () => ({
    scrollToIndex: (index, { animated = true } = {}) => {
      // No platform reports the end of a scroll that has no way to go. One that is about to leave for
      // another item has: a jump would not stop it.
      const isThere =
        (motion.heading() ?? index) === index && Math.abs(position.get() - index) * itemSize < 1;
      if (animated && !reduceMotion && !isThere) {
        motion.glide(index);
        scrollTo(index, true);
        return;
      }
      motion.jump(index);
      scrollTo(index, false);
      if (animated) onRest?.(index);
    },
  }));

  const onScroll = useAnimatedScrollHandler(({ contentOffset }) => {
    if (itemSize > 0) position.set((vertical ? contentOffset.y : contentOffset.x) / itemSize);
  });

  const hold = useAnimatedProps(() => ({ scrollEnabled: !isHeld?.get() }));

  const passIndex = (index: number) => {
    if (reach !== Infinity) setCenter(index);
    onIndexChange?.(index);
  };
  const watchesIndex = reach !== Infinity || onIndexChange !== undefined;
  useAnimatedReaction(
    () => Math.round(position.get()),
    (index, previous) => {
      if (watchesIndex && previous !== null && index !== previous) scheduleOnRN(passIndex, index);
    },
  );

  const phases = useScrollPhases(scrollView, {
    onDragStart: () => {
      motion.touch();
      onDragStart?.();
    },
    onDragEnd: motion.release,
    onRest: ({ x, y }) => {
      const index = motion.rest(Math.round((vertical ? y : x) / itemSize));
      if (index !== null) onRest?.(index);
    },
  });

  const items = Children.toArray(children);
  const axis = vertical ? 'y' : 'x';
  const itemStyle = vertical ? { height: itemSize } : { width: itemSize };
  return (
    <Animated.ScrollView
      ref={scrollView as never}
      animatedProps={isHeld && hold}
      horizontal={!vertical}
      // Of an interval, Android drops the part of a pixel, and that adds up from item to item.
      snapToOffsets={items.map((_item, index) => index * itemSize)}
      disableIntervalMomentum={paging}
      decelerationRate="fast"
      scrollEventThrottle={16}
      showsHorizontalScrollIndicator={false}
      showsVerticalScrollIndicator={false}
      nestedScrollEnabled
      onContentSizeChange={followContent}
      onLayout={watchSize}
      onScroll={onScroll}
      {...phases}
      className={className}
      style={[styles.scroller, snapping.view(axis, edgeInset), style]}
      contentContainerStyle={
        vertical ? { paddingVertical: edgeInset } : { paddingHorizontal: edgeInset }
      }
      testID={testID}
    >
      {items.map((item, index) => (
        <View
          key={isValidElement(item) ? item.key : index}
          style={[itemStyle, snapping.item(paging)]}
        >
          {Math.abs(index - center) <= reach && item}
        </View>
      ))}
    </Animated.ScrollView>
  );
}

// As large as it is told to be, and not as its surroundings allow.
const styles = StyleSheet.create({ scroller: { flexGrow: 0 } });
