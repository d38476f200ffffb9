/*
 * Keeps the zoom of the canvas view, a scale from 1 to 4 and a shift from the middle, in one
 * shared value. Pinch and pan both write it through `clampArtworkViewport`, each reckoning from
 * the state noted when it began. The pinch also counts the fingers for `isShared`, which tells
 * users of the hook that a touch is no longer theirs.
 */
import { useEffect } from 'react';
import { Gesture, type GestureType } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';

import { pinch as pinchView, type Point, UNZOOMED, type Zoom } from '@/components/ui/zoom-motion';

export const MAX_ARTWORK_VIEW_SCALE = 4;

const orZero = (value: number) => {
  'worklet';
  // `Math.min` and `Math.max` pass NaN on, so without this it would end up in the transform.
  return Number.isFinite(value) ? value : 0;
};

/** The enlarged canvas covers at least the place that it has without a zoom. */
export function clampArtworkViewport(zoom: Zoom, canvasWidth: number, canvasHeight: number): Zoom {
  'worklet';
  const wanted = Number.isFinite(zoom.scale) ? zoom.scale : 1;
  const scale = Math.min(Math.max(wanted, 1), MAX_ARTWORK_VIEW_SCALE);
  // Half of what the enlarged canvas has to spare: 300 points at twice the size give 150 to either
  // side, and at scale 1 nothing, which brings the view back to the middle.
  const reach = (length: number) => (Math.max(0, length) * (scale - 1)) / 2;
  const clamp = (value: number, most: number) => Math.min(Math.max(orZero(value), -most), most);
  return {
    scale,
    x: clamp(zoom.x, reach(canvasWidth)),
    y: clamp(zoom.y, reach(canvasHeight)),
  };
}

/** What lay between the fingers stays there, as far as the canvas allows. */
export function zoomArtworkViewport(
  start: Zoom,
  startFocal: Point,
  focal: Point,
  relativeScale: number,
  canvasWidth: number,
  canvasHeight: number,
): Zoom {
  'worklet';
  const zoom = pinchView(start, relativeScale, startFocal, focal, MAX_ARTWORK_VIEW_SCALE);
  return clampArtworkViewport(zoom, canvasWidth, canvasHeight);
}

type Viewport = {
  canvasWidth: number;
  canvasHeight: number;
  viewportWidth: number;
  viewportHeight: number;
  exporting: boolean;
  /** One finger moves the view as long as there is no layer that it could move. */
  allowSingleFingerPan: boolean;
  sessionKey: string | null;
};

type Touch = { x: number; y: number };
const middleOf = ([one, other]: Touch[]): Point | null => {
  'worklet';
  return one && other ? { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 } : null;
};
const spreadOf = ([one, other]: Touch[]): number => {
  'worklet';
  // At least 1, because the spread at the start is a divisor later.
  return one && other ? Math.max(1, Math.hypot(other.x - one.x, other.y - one.y)) : 1;
};

/** Two fingers enlarge and move the view of the canvas; nothing of that is part of the artwork. */
export function useArtworkViewport({
  canvasWidth,
  canvasHeight,
  viewportWidth,
  viewportHeight,
  exporting,
  allowSingleFingerPan,
  sessionKey,
}: Viewport) {
  const view = useSharedValue<Zoom>(UNZOOMED);
  // Set while two fingers hold the view, with the zoom, middle and spread from when they took
  // hold.
  const grip = useSharedValue<{ view: Zoom; middle: Point; spread: number } | null>(null);
  const panStart = useSharedValue<Zoom>(UNZOOMED);
  /** True once a second finger is down anywhere, until a new touch begins with one finger. */
  const isShared = useSharedValue(false);

  // Another size or session starts unzoomed. Without its grip, a pinch still under way does
  // nothing more until fingers take hold again.
  useEffect(() => {
    view.set(UNZOOMED);
    grip.set(null);
  }, [canvasWidth, canvasHeight, viewportWidth, viewportHeight, sessionKey, view, grip]);

  const fromMiddle = ({ x, y }: Point): Point => {
    'worklet';
    return { x: x - viewportWidth / 2, y: y - viewportHeight / 2 };
  };
  const takeHold = (touches: Touch[]) => {
    'worklet';
    const middle = middleOf(touches);
    if (!middle) return;
    grip.set({ view: view.get(), middle: fromMiddle(middle), spread: spreadOf(touches) });
  };
  // A manual gesture gets every touch before it is active, so it can count fingers from the first
  // one on.
  const pinch = Gesture.Manual()
    .withTestId('artwork-viewport-pinch')
    .onTouchesDown(({ allTouches, numberOfTouches }, manager) => {
      // Not written when a finger lifts, so the one left over from a pinch does not begin to move
      // a layer.
      isShared.set(numberOfTouches > 1);
      if (numberOfTouches !== 2) return;
      if (!grip.get()) manager.activate();
      takeHold(allTouches);
    })
    .onTouchesMove(({ allTouches, numberOfTouches }) => {
      const start = grip.get();
      const middle = middleOf(allTouches);
      if (!start || !middle || numberOfTouches !== 2) return;
      // Fingers that were 100 apart and are now 150 apart give 1.5 times the scale at the grip.
      const factor = spreadOf(allTouches) / start.spread;
      const to = fromMiddle(middle);
      view.set(
        zoomArtworkViewport(start.view, start.middle, to, factor, canvasWidth, canvasHeight),
      );
    })
    .onTouchesUp(({ allTouches, changedTouches, numberOfTouches }, manager) => {
      // When two of three fingers remain, they take hold anew; measured against the old pair, the
      // view would jump.
      if (numberOfTouches < 2) manager.end();
      else takeHold(allTouches.filter(({ id }) => !changedTouches.some((up) => up.id === id)));
    })
    .onFinalize(() => grip.set(null));
  const pan = Gesture.Pan()
    .withTestId('artwork-viewport-pan')
    .maxPointers(1)
    .onStart(() => panStart.set(view.get()))
    .onUpdate(({ translationX, translationY }) => {
      const { scale, x, y } = panStart.get();
      // The pinch has precedence, and an unzoomed view has no room to move.
      if (grip.get() || scale <= 1) return;
      const moved = { scale, x: x + translationX, y: y + translationY };
      view.set(clampArtworkViewport(moved, canvasWidth, canvasHeight));
    });
  const animatedStyle = useAnimatedStyle(() => {
    // An export shows the canvas unzoomed but leaves `view` as it is, so the zoom is back
    // afterwards.
    const { scale, x, y } = exporting ? UNZOOMED : view.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  // A recogniser that is off would hold up the others in the browser.
  const gesture = exporting
    ? Gesture.Manual()
    : allowSingleFingerPan
      ? Gesture.Simultaneous(pinch, pan)
      : pinch;
  const gestures: GestureType[] = allowSingleFingerPan ? [pinch, pan] : [pinch];
  return { gesture, gestures, view, isShared, animatedStyle };
}
