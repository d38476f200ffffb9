/*
 * Turns touches on the canvas into a new view or a new place for the selected picture. While
 * fingers move, worklets write only the shared values `view`, `live` and `guides`; React hears of
 * the result once, through `onCommit`, when the movement ends. Each update is worked out from what
 * was recorded when the fingers took hold, not from the update before, so snapping does not add
 * up. `live` holds the place of the box, while the motion functions work on the picture inside it,
 * so places pass through `toPicture` on the way in and `toBox` on the way out.
 */
import { useLayoutEffect } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { pinch } from '@/components/ui/zoom-motion';
import { type PatternTransform, transformOf } from '@/features/quick-design/design-instance';
import type { Rect } from '@/features/quick-design/geometry';
import { toBox, toPicture } from '@/features/quick-design/picture-place';

import { CONTROL_REACH, controlPlaces } from './control-places';
import { type LivePattern, NO_PICTURE, type Pattern, type View } from './live-pattern';
import {
  distance,
  type Grip,
  type Guides,
  middleOf,
  move,
  NO_GUIDES,
  pinchPattern,
  type Point,
  pullCorner,
  type Size,
  type TwoFingers,
} from './pattern-motion';

const GUIDE_PAN_MIN_DISTANCE = 2;
/**
 * Both the furthest a tap may stray and, without a guide, the least a drag must cover, so one
 * movement does not count as both.
 */
const TAP_SLOP = 10;
const MAX_VIEW_SCALE = 4;

type PatternGestures = {
  live: SharedValue<LivePattern>;
  view: SharedValue<View>;
  guides: SharedValue<Guides>;
  /** The selected picture; null lets the fingers move the view. */
  pattern: Pattern | null;
  snapArea: Rect | null;
  canvas: Size;
  /** While a guide teaches to move the picture, it counts as moved from the first touch on. */
  isGuided: boolean;
  onTapAt: (x: number, y: number) => void;
  onStart: () => void;
  /** `isNews` is false when `onStart` has told of the same movement. */
  onCommit: (key: string, transform: PatternTransform, isNews: boolean) => void;
};

type Touch = { x: number; y: number };

const twoOf = (touches: Touch[]): TwoFingers | null => {
  'worklet';
  // Fingers after the first two are ignored.
  const [one, other] = touches;
  return one && other
    ? [
        { x: one.x, y: one.y },
        { x: other.x, y: other.y },
      ]
    : null;
};

/** Keeps the canvas covered. */
const clampView = ({ scale, x, y }: View, { width, height }: Size): View => {
  'worklet';
  // A canvas 300 wide at scale 2 covers 600 on the screen, so x may run from 300 * (1 - 2) = -300
  // to 0. At scale 1 both offsets can only be 0.
  return {
    scale,
    x: Math.min(0, Math.max(width * (1 - scale), x)),
    y: Math.min(0, Math.max(height * (1 - scale), y)),
  };
};

/** One finger moves the selected picture or pulls its corner, two turn and scale it. */
export function usePatternGestures({
  live,
  view,
  guides,
  pattern,
  snapArea,
  canvas,
  isGuided,
  onTapAt,
  onStart,
  onCommit,
}: PatternGestures) {
  const key = pattern?.key ?? '';
  const picture = pattern ?? NO_PICTURE;
  const { size } = picture;
  const touchDown = useSharedValue<Point>({ x: 0, y: 0 });
  // Null unless a drag has hold of the picture. With a `corner`, in canvas coordinates, the drag
  // pulls; without one it moves.
  const held = useSharedValue<{ start: PatternTransform; corner: Point | null } | null>(null);
  const grip = useSharedValue<Grip | null>(null);
  /** The pattern's before it was snapped, so that fingers can pull it out again. */
  const rawRotation = useSharedValue(0);
  const viewGrip = useSharedValue<{ view: View; fingers: TwoFingers } | null>(null);
  const viewStart = useSharedValue<View>({ scale: 1, x: 0, y: 0 });
  // Fingers may still lie on the screen when another picture is selected, and must not move that.
  useLayoutEffect(() => {
    // With `held` and `grip` empty, the handlers of a movement still under way return early and
    // commit nothing.
    held.set(null);
    grip.set(null);
    guides.set(NO_GUIDES);
  }, [key, held, grip, guides]);

  const toContent = ({ x, y }: Point): Point => {
    'worklet';
    // The reverse of the view: at scale 2 and x = -100, screen x 50 is canvas x (50 + 100) / 2 =
    // 75.
    const { scale, x: viewX, y: viewY } = view.get();
    return { x: (x - viewX) / scale, y: (y - viewY) / scale };
  };
  /** What is held is the place of the box, which stays when the picture gets another shape. */
  const show = (transform: PatternTransform, shown: Guides) => {
    'worklet';
    // The old value is spread first to keep its key, without which PlacedLayer would go back to
    // drawing the stored place.
    live.set({ ...live.get(), ...toBox(transform, picture) });
    guides.set(shown);
  };
  const commit = (isNews: boolean) => {
    'worklet';
    guides.set(NO_GUIDES);
    // Read back from `live`, so what is committed is the place of the box as last shown.
    const { translateX, translateY, scale, rotation } = live.get();
    scheduleOnRN(onCommit, key, { translateX, translateY, scale, rotation }, isNews);
  };

  const tap = Gesture.Tap()
    .maxDistance(TAP_SLOP)
    .onEnd((event) => {
      const point = toContent(event);
      scheduleOnRN(onTapAt, point.x, point.y);
    });

  if (!pattern) {
    const panView = Gesture.Pan()
      .maxPointers(1)
      .onStart(() => viewStart.set(view.get()))
      .onUpdate(({ translationX, translationY }) => {
        // The translation counts from the start of the pan, so it is added to the view of that
        // moment; added to the current view, it would count earlier steps again.
        const { scale, x, y } = viewStart.get();
        view.set(clampView({ scale, x: x + translationX, y: y + translationY }, canvas));
      });
    const pinchView = Gesture.Manual()
      .onTouchesDown(({ allTouches }, manager) => {
        const fingers = twoOf(allTouches);
        if (!fingers) return;
        // An empty grip means the gesture is not active yet. A further finger only renews the
        // grip, from the view as it is now.
        if (!viewGrip.get()) manager.activate();
        viewGrip.set({ view: view.get(), fingers });
      })
      .onTouchesMove(({ allTouches }) => {
        const start = viewGrip.get();
        const now = twoOf(allTouches);
        if (!start || !now) return;
        const [one, other] = start.fingers;
        // `distance` is at least 1, so fingers on the same spot cannot cause a division by zero.
        const factor = distance(now[0], now[1]) / distance(one, other);
        const [from, to] = [middleOf(one, other), middleOf(now[0], now[1])];
        view.set(clampView(pinch(start.view, factor, from, to, MAX_VIEW_SCALE), canvas));
      })
      .onTouchesUp(({ allTouches, changedTouches, numberOfTouches }, manager) => {
        // Lifted fingers are taken out by id, so that the new grip rests on those that remain.
        const left = allTouches.filter(({ id }) => !changedTouches.some((up) => up.id === id));
        const fingers = twoOf(left);
        if (numberOfTouches < 2 || !fingers) manager.end();
        else viewGrip.set({ view: view.get(), fingers });
      })
      .onFinalize(() => viewGrip.set(null));
    // The tap has to wait until the pan has failed, while the pinch may run beside either.
    return Gesture.Simultaneous(pinchView, Gesture.Exclusive(panView, tap));
  }

  const movePattern = Gesture.Pan()
    .maxPointers(1)
    .minDistance(isGuided ? GUIDE_PAN_MIN_DISTANCE : TAP_SLOP)
    .onTouchesDown(({ allTouches: [finger] }) => {
      // Once the drag counts as one, the finger is far from where it came down.
      if (finger) touchDown.set({ x: finger.x, y: finger.y });
    })
    .onStart((event) => {
      const current = live.get();
      // `live` may still hold another picture. `held` then stays null, and the rest of this drag
      // does nothing.
      if (current.key !== key) return;
      if (isGuided) scheduleOnRN(onStart);
      const start = transformOf(current);
      const { turn } = controlPlaces(toPicture(start, picture), size, view.get(), canvas);
      const down = touchDown.get();
      // Judged by where the finger came down, in screen coordinates like `turn`: by now it has
      // moved by the minimum distance and may have left the control.
      const isOnControl = Math.hypot(down.x - turn.x, down.y - turn.y) < CONTROL_REACH;
      // The corner is taken where the finger is now, not where it came down, so the pull begins at
      // factor 1 without a jump.
      held.set({ start, corner: isOnControl ? toContent(event) : null });
    })
    .onUpdate((event) => {
      const { start, corner } = held.get() ?? {};
      if (!start) return;
      const from = toPicture(start, picture);
      if (corner) {
        show(pullCorner(from, corner, toContent(event), size, snapArea), NO_GUIDES);
        return;
      }
      const { scale } = view.get();
      // Screen movement becomes canvas movement: 30 across at view scale 2 moves the picture by
      // 15.
      const by = { x: event.translationX / scale, y: event.translationY / scale };
      const { transform, guides: shown } = move(from, by, size, snapArea);
      show(transform, shown);
    })
    .onEnd(() => {
      // `onStart` has already told of a guided drag, so its commit is no news.
      if (held.get()) commit(!isGuided);
      held.set(null);
    });

  // The parameter hides the shared value of the same name; here it is a plain number.
  const takeHold = (fingers: TwoFingers, rawRotation: number) => {
    'worklet';
    const [one, other] = fingers;
    const transform = transformOf(live.get());
    grip.set({ transform, rawRotation, fingers: [toContent(one), toContent(other)] });
  };
  const turnPattern = Gesture.Manual()
    .onTouchesDown(({ allTouches }, manager) => {
      const fingers = twoOf(allTouches);
      if (!fingers || live.get().key !== key) return;
      if (!grip.get()) {
        // Only the first hold reads the shown rotation. Later ones keep the raw one: at 47 degrees
        // shown as 45, starting again from 45 would lose 2.
        rawRotation.set(live.get().rotation);
        manager.activate();
      }
      takeHold(fingers, rawRotation.get());
    })
    .onTouchesMove(({ allTouches }) => {
      const start = grip.get();
      const fingers = twoOf(allTouches);
      if (!start || !fingers) return;
      const now: TwoFingers = [toContent(fingers[0]), toContent(fingers[1])];
      const transform = toPicture(start.transform, picture);
      const pinched = pinchPattern({ ...start, transform }, now, size, snapArea);
      // Kept for the next `takeHold`, should a finger be added or lifted.
      rawRotation.set(pinched.rawRotation);
      show(pinched.transform, pinched.guides);
    })
    .onTouchesUp(({ allTouches, changedTouches, numberOfTouches }, manager) => {
      const left = allTouches.filter(({ id }) => !changedTouches.some((up) => up.id === id));
      const fingers = twoOf(left);
      // Lifting one of three fingers must not make the picture jump.
      if (numberOfTouches < 2 || !fingers) manager.end();
      else takeHold(fingers, rawRotation.get());
    })
    .onFinalize(() => {
      // This also runs for a gesture that never took hold; the grip tells the two apart.
      if (grip.get()) commit(true);
      grip.set(null);
    });
  return Gesture.Simultaneous(turnPattern, Gesture.Exclusive(movePattern, tap));
}
