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

import { Image, type ImageProps } from './image';
import { afterDoubleTap, afterPinch, pinch, UNZOOMED, type Zoom } from './zoom-motion';

/** Beyond this, the preview is no longer sharp enough. */
const ORIGINAL_BEYOND = 1.05;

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
  const isPinching = useSharedValue(false);
  const pinchStart = useSharedValue({ x: 0, y: 0 });
  const reportedUri = useSharedValue('');

  // A picture that is taken away does not let go by itself.
  useEffect(() => () => holdsPages.set(false), [holdsPages]);

  const gesture = useMemo(() => {
    const fromMiddle = (x: number, y: number) => {
      'worklet';
      return { x: x - width / 2, y: y - height / 2 };
    };
    const settle = (zoom: Zoom) => {
      'worklet';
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

    const pinching = Gesture.Pinch()
      .withTestId('image-viewer-pinch')
      .onTouchesDown(({ numberOfTouches }) => {
        // Otherwise fingers that spread sideways turn the page.
        if (numberOfTouches > 1) holdsPages.set(true);
      })
      .onStart(({ focalX, focalY }) => {
        isPinching.set(true);
        pinchStart.set(fromMiddle(focalX, focalY));
      })
      .onUpdate(({ focalX, focalY, scale }) => {
        const zoom = pinch(settled.get(), scale, pinchStart.get(), fromMiddle(focalX, focalY));
        drawn.set(zoom);
        if (zoom.scale > ORIGINAL_BEYOND) askForOriginal();
      })
      .onEnd(() => {
        const zoom = afterPinch(drawn.get());
        if (zoom !== drawn.get()) drawn.set(withTiming(zoom));
        settle(zoom);
      })
      .onFinalize(() => {
        isPinching.set(false);
        holdsPages.set(settled.get().scale > 1);
      });

    const panning = Gesture.Pan()
      .manualActivation(true)
      .onTouchesMove((_event, manager) => {
        if (settled.get().scale > 1 || isPinching.get()) manager.activate();
        else manager.fail();
      })
      .onChange(({ changeX, changeY }) => {
        // While two fingers hold the picture they move it too; and one that snaps back is left alone.
        const { scale, x, y } = settled.get();
        if (isPinching.get() || scale <= 1) return;
        const moved = { scale, x: x + changeX, y: y + changeY };
        settled.set(moved);
        drawn.set(moved);
      });

    const doubleTap = Gesture.Tap()
      .withTestId('image-viewer-double-tap')
      .numberOfTaps(2)
      .onEnd(({ x, y }) => {
        const zoom = afterDoubleTap(settled.get(), fromMiddle(x, y));
        if (zoom.scale > 1) askForOriginal();
        drawn.set(withTiming(zoom));
        settle(zoom);
      });
    const tap = Gesture.Tap().onEnd(() => {
      if (settled.get().scale <= 1) scheduleOnRN(onTap);
    });

    return Gesture.Race(Gesture.Simultaneous(pinching, panning), Gesture.Exclusive(doubleTap, tap));
  }, [drawn, height, holdsPages, isPinching, onTap, pinchStart, reportedUri, settled, uri, width]);

  const zoomStyle = useAnimatedStyle(() => {
    const { scale, x, y } = drawn.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });

  return (
    // In a browser, the finger turns the pages only where it is told to.
    <GestureDetector gesture={gesture} touchAction={isZoomed ? 'none' : 'pan-x'}>
      <View className="overflow-hidden bg-black" style={{ width, height }}>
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
          {enlargedUri === uri && preview !== uri && (
            <Image
              source={uri}
              imageDelivery="source"
              cachePolicy={cachePolicy}
              className="absolute inset-0"
              contentFit="contain"
              placeholder={preview}
              placeholderContentFit="contain"
              priority="high"
              transition={120}
              testID="image-viewer-original"
            />
          )}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}
