import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Image } from '@/components/ui/image';
import { MOTION_TOKENS } from '@/components/ui/tokens';

import { MOCKUP_COLORS } from '../constants';
import type { ProductSheetMotion } from '../sheet/sheet-motion';
import { isSameColor, type MockupGalleryItem, photographInColor } from './gallery-items';
import { createMockupCanvasScale, swipeStep } from './swipe';

type ModelGalleryProps = {
  items: MockupGalleryItem[];
  selectedColor: string;
  onSelectedColorChange: (color: string) => void;
  bottomInset: number;
  sheetProgress: SharedValue<number>;
  sheetExtraHeight: SharedValue<number>;
  sheetGeometry: ProductSheetMotion['sheetGeometry'];
};

/** People who wear the product, over the whole screen. A swipe also chooses the colour it shows. */
export function ModelGallery({
  items,
  selectedColor,
  onSelectedColorChange,
  ...sheet
}: ModelGalleryProps) {
  const [width, setWidth] = useState(0);
  const { toCanvas } = createMockupCanvasScale(width);

  // Known before the first frame, or another colour would flash up.
  const [place, setPlace] = useState(() => ({
    index: photographInColor(items, 0, selectedColor),
    isSwiped: false,
  }));
  const index = photographInColor(items, place.index, selectedColor);
  if (index !== place.index) setPlace({ index, isSwiped: false });
  const [firstIndex] = useState(place.index);
  const position = useSharedValue(place.index);
  useEffect(() => {
    const { index: next, isSwiped } = place;
    position.set(isSwiped ? withTiming(next, { duration: MOTION_TOKENS.transition }) : next);
  }, [place, position]);

  const gesture = useSwipe((step) => {
    const next = Math.max(0, Math.min(index + step, items.length - 1));
    if (next === index) return;
    setPlace({ index: next, isSwiped: true });
    // In the same render, or the gallery would go back to the colour that is still chosen.
    const color = items[next]?.colorIdentifier;
    if (color?.trim() && !isSameColor(color, selectedColor)) onSelectedColorChange(color);
  });

  return (
    <>
      <GestureDetector gesture={gesture} touchAction="pan-y">
        <View
          className="overflow-hidden"
          collapsable={false}
          onLayout={({ nativeEvent: { layout } }) => {
            if (layout.width > 0) setWidth(layout.width);
          }}
          style={StyleSheet.absoluteFill}
          testID="model-gallery-canvas"
        >
          {items.map((item, itemIndex) => (
            <ModelGallerySlide
              index={itemIndex}
              isFirst={itemIndex === firstIndex}
              item={item}
              key={item.key}
              position={position}
              slideDistance={toCanvas(26)}
            />
          ))}
        </View>
      </GestureDetector>
      <Indicator
        activeIndex={index}
        isMeasured={width > 0}
        items={items}
        toCanvas={toCanvas}
        {...sheet}
      />
    </>
  );
}

/** Recognises a swipe to the side. The photographs move only once the finger is lifted. */
function useSwipe(onStep: (step: -1 | 1) => void) {
  const [swipe, setSwipe] = useState<{ step: -1 | 1 }>();
  const go = useEffectEvent(onStep);
  useEffect(() => {
    if (swipe) go(swipe.step);
  }, [swipe]);
  const atTouchDown = useSharedValue(0);
  // Memoised by hand, because a new gesture object would break off the swipe under the finger.
  return useMemo(
    () =>
      Gesture.Pan()
        .activeOffsetX([-14, 14])
        .failOffsetY([-20, 20])
        // The package counts only from the moment at which the swipe is recognised.
        .onBegin(({ absoluteX }) => atTouchDown.set(absoluteX))
        .onEnd(({ absoluteX, velocityX }, isDone) => {
          const step = isDone ? swipeStep(absoluteX - atTouchDown.get(), velocityX) : 0;
          if (step !== 0) scheduleOnRN(setSwipe, { step });
        }),
    [atTouchDown],
  );
}

type SlideProps = {
  item: MockupGalleryItem;
  index: number;
  /** All are loaded at once, and one of them is waited for. */
  isFirst: boolean;
  position: SharedValue<number>;
  slideDistance: number;
};

function ModelGallerySlide({ item, index, isFirst, position, slideDistance }: SlideProps) {
  const style = useAnimatedStyle(() => {
    const away = index - position.get();
    return {
      opacity: Math.max(0, 1 - Math.abs(away)),
      transform: [{ translateX: away * slideDistance }],
    };
  });
  return (
    <Animated.View
      pointerEvents="none"
      style={[StyleSheet.absoluteFill, styles.slide, style]}
      testID={`model-gallery-slide-${index}`}
    >
      <Image
        className="size-full"
        imageDelivery="detail"
        priority={isFirst ? 'high' : 'low'}
        recyclingKey={item.key}
        source={item.source}
        transition={0}
      />
    </Animated.View>
  );
}

type IndicatorProps = Pick<
  ModelGalleryProps,
  'items' | 'bottomInset' | 'sheetProgress' | 'sheetExtraHeight' | 'sheetGeometry'
> & { activeIndex: number; isMeasured: boolean; toCanvas: (length: number) => number };

/** One dot for each photograph. They ride on the sheet. */
function Indicator({
  items,
  activeIndex,
  isMeasured,
  toCanvas,
  bottomInset,
  sheetProgress,
  sheetExtraHeight,
  sheetGeometry,
}: IndicatorProps) {
  const { collapsedHeight, expandedHeight, collapsedBottom } = sheetGeometry;
  const aboveOpenSheet = expandedHeight + toCanvas(3);
  const lowered = aboveOpenSheet - collapsedHeight - collapsedBottom;
  const style = useAnimatedStyle(() => {
    const open = sheetProgress.get();
    return {
      transform: [{ translateY: (1 - open) * lowered - open * sheetExtraHeight.get() }],
    };
  });
  const dot = { width: toCanvas(6.8), height: toCanvas(6.8), borderRadius: toCanvas(3.4) };
  return (
    <Animated.View
      className="absolute left-1/2 flex-row items-center justify-center"
      pointerEvents="none"
      style={[
        {
          bottom: bottomInset + aboveOpenSheet + toCanvas(22.2),
          gap: toCanvas(5.1),
          height: toCanvas(6.8),
          marginLeft: -toCanvas(74.8) / 2,
          opacity: isMeasured ? 1 : 0,
          width: toCanvas(74.8),
        },
        style,
      ]}
      testID="model-gallery-indicator"
    >
      {items.map(({ key }, index) => {
        const isActive = index === activeIndex;
        return (
          <View
            key={key}
            style={[
              dot,
              {
                backgroundColor: isActive ? MOCKUP_COLORS.accent : MOCKUP_COLORS.textSecondary,
                opacity: isActive ? 1 : 0.7,
              },
            ]}
            testID={`model-gallery-dot-${index}`}
          />
        );
      })}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ slide: { overflow: 'hidden' } });
