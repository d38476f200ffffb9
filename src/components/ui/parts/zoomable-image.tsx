import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { buildImageDeliveryUrl } from '@/lib/image-delivery';

import { cn } from '../class-names';
import { DetailedBox } from '../detailed-box';
import { Image, type ImageProps } from '../image';
import { afterDoubleTap, afterPinch, pinch, type Point, UNZOOMED, type Zoom } from '../zoom-motion';

/** Beyond this, the preview is no longer sharp enough. */
const ORIGINAL_BEYOND = 1.05;
/** A finger that moves less than this, in dp, only taps. */
const TOUCH_SLOP = 10;
/** The second of two taps may land this far from the first. */
const DOUBLE_TAP_SLOP = 60;

type ZoomableImageProps = {
  uri: string;
  cachePolicy?: ImageProps['cachePolicy'];
  width: number;
  height: number;
  /** True while the fingers are busy with this picture, so that the pages must not move. */
  holdsPages: SharedValue<boolean>;
  onTap: () => void;
};

/** A picture that fills its page. Two fingers or a double tap zoom it, and one finger moves it. */
export function ZoomableImage({
  uri,
  cachePolicy,
  width,
  height,
  holdsPages,
  onTap,
}: ZoomableImageProps) {
  const preview = buildImageDeliveryUrl(uri, 'detail');
  const [enlargedUri, setEnlargedUri] = useState<string>();
  const [isZoomed, setIsZoomed] = useState(false);

  const drawn = useSharedValue(UNZOOMED);
  /** Where the picture stays when the fingers are gone; it may still be on its way there. */
  const settled = useSharedValue(UNZOOMED);
  const atTouchDown = useSharedValue({ zoom: UNZOOMED, x: 0, y: 0 });
  const isPinching = useSharedValue(false);
  /** The middle of the fingers, unknown after one has come or gone. */
  const middle = useSharedValue<Point | null>(null);
  const reportedUri = useSharedValue('');

  // A picture that is taken away does not let go by itself.
  useEffect(() => () => holdsPages.set(false), [holdsPages]);

  // By hand, because a gesture made anew would break off the one under the fingers.
  const gesture = useMemo(() => {
    const fromMiddle = (x: number, y: number) => {
      'worklet';
      return { x: x - width / 2, y: y - height / 2 };
    };
    const settle = (zoom: Zoom) => {
      'worklet';
      if (zoom !== drawn.get()) drawn.set(withTiming(zoom));
      settled.set(zoom);
      holdsPages.set(zoom.scale > 1);
      scheduleOnRN(setIsZoomed, zoom.scale > 1);
    };
    const askForOriginal = () => {
      'worklet';
      if (reportedUri.get() === uri) return;
      reportedUri.set(uri);
      scheduleOnRN(setEnlargedUri, uri);
    };

    // On a phone, a pinch lasts until the last finger has left, and the picture follows that one.
    const pinching = Gesture.Pinch()
      .withTestId('image-viewer-pinch')
      .onTouchesDown(({ numberOfTouches }) => {
        middle.set(null);
        // Otherwise fingers that spread sideways turn the page.
        holdsPages.set(numberOfTouches > 1 || settled.get().scale > 1);
      })
      .onTouchesUp(() => middle.set(null))
      .onStart(() => isPinching.set(true))
      .onChange(({ focalX, focalY, scaleChange }) => {
        const now = fromMiddle(focalX, focalY);
        const zoom = pinch(drawn.get(), scaleChange, middle.get() ?? now, now);
        middle.set(now);
        drawn.set(zoom);
        if (zoom.scale > ORIGINAL_BEYOND) askForOriginal();
      })
      .onEnd((_event, isDone) => settle(isDone ? afterPinch(drawn.get()) : atTouchDown.get().zoom))
      .onFinalize(() => {
        isPinching.set(false);
        holdsPages.set(settled.get().scale > 1);
      });

    const panning = Gesture.Pan()
      .manualActivation(true)
      .onTouchesDown(({ allTouches: [finger], numberOfTouches }) => {
        if (!finger || numberOfTouches > 1) return;
        atTouchDown.set({ zoom: settled.get(), x: finger.absoluteX, y: finger.absoluteY });
      })
      .onTouchesMove(({ allTouches: [finger] }, manager) => {
        const { x, y } = atTouchDown.get();
        // No finger is quite still while it taps.
        if (!finger || Math.hypot(finger.absoluteX - x, finger.absoluteY - y) < TOUCH_SLOP) return;
        if (settled.get().scale > 1 || isPinching.get()) manager.activate();
        else manager.fail();
      })
      .onChange(({ changeX, changeY }) => {
        // A pinch moves the picture by itself, and one that snaps back is left alone.
        if (isPinching.get() || settled.get().scale <= 1) return;
        const { scale, x, y } = drawn.get();
        const moved = { scale, x: x + changeX, y: y + changeY };
        settled.set(moved);
        drawn.set(moved);
      })
      .onEnd((_event, isDone) => {
        if (!isDone) settle(atTouchDown.get().zoom);
      });

    const doubleTap = Gesture.Tap()
      .withTestId('image-viewer-double-tap')
      .numberOfTaps(2)
      .maxDistance(DOUBLE_TAP_SLOP)
      .onEnd(({ x, y }) => {
        const zoom = afterDoubleTap(settled.get(), fromMiddle(x, y));
        if (zoom.scale > 1) askForOriginal();
        settle(zoom);
      });
    const tap = Gesture.Tap()
      .withTestId('image-viewer-tap')
      .maxDistance(TOUCH_SLOP)
      .onEnd(() => {
        if (settled.get().scale <= 1) scheduleOnRN(onTap);
      });

    return Gesture.Race(Gesture.Simultaneous(pinching, panning), Gesture.Exclusive(doubleTap, tap));
  }, [
    atTouchDown,
    drawn,
    height,
    holdsPages,
    isPinching,
    middle,
    onTap,
    reportedUri,
    settled,
    uri,
    width,
  ]);

  const zoomStyle = useAnimatedStyle(() => {
    const { scale, x, y } = drawn.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });

  return (
    // In a browser, the finger turns the pages only where it is told to; the detector says so once.
    <GestureDetector gesture={gesture} touchAction="pan-x">
      <View
        className={cn('overflow-hidden bg-black', isZoomed && 'touch-none!')}
        style={{ width, height }}
      >
        <Animated.View style={[StyleSheet.absoluteFill, zoomStyle]}>
          <Image
            source={preview}
            imageDelivery="source"
            cachePolicy={cachePolicy}
            className="size-full bg-black"
            contentFit="contain"
            transition={0}
            testID="image-viewer-preview"
          />
          {enlargedUri === uri && (
            <DetailedBox width={width} height={height}>
              <Image
                source={uri}
                imageDelivery="source"
                cachePolicy={cachePolicy}
                className="size-full"
                contentFit="contain"
                // The phone would decode a placeholder of its own with all of its pixels.
                placeholder={preview === uri ? undefined : preview}
                placeholderContentFit="contain"
                priority="high"
                transition={120}
                testID="image-viewer-original"
              />
            </DetailedBox>
          )}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}
