/*
 * Puts a frame around the selected layer, with three buttons and a handle for turning and scaling
 * on its corners. A pull on the handle changes only the shared live place and the guides while it
 * lasts, then leaves it to `finish` to keep or undo the result. The grip taken at touch-down ties
 * these stages together: each move is measured against it, and the end reads its start before
 * clearing it. Buttons and screen reader actions write to the editor store directly.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { ArrowsHorizontalIcon } from 'phosphor-react-native/src/icons/ArrowsHorizontal';
import { ArrowsVerticalIcon } from 'phosphor-react-native/src/icons/ArrowsVertical';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import type { ViewStyle } from 'react-native';
import { Gesture, GestureDetector, type GestureType } from 'react-native-gesture-handler';
import Animated, {
  type AnimatedStyle,
  type SharedValue,
  useSharedValue,
} from 'react-native-reanimated';

import { useGestureRelation } from '@/components/ui/gesture-relation';
import type { Zoom } from '@/components/ui/zoom-motion';

import { useArtworkEditorStore } from '../artwork-store';
import type { ArtworkLayer } from '../document';
import {
  ArtworkCornerButton,
  CORNER_CLASSES,
  CornerFace,
  useArtworkCornerStyle,
} from './corner-button';
import {
  clampScale,
  type CornerGrip,
  gripCorner,
  LARGEST_SCALE,
  type LayerPlace,
  pullCorner,
  SMALLEST_SCALE,
} from './layer-motion';
import { type ArtworkAlignmentGuideState, type Size, snapArtworkRotation } from './snapping';

type ArtworkLayerControlsProps = {
  layer: ArtworkLayer;
  canvas: Size;
  /** Where the layer lies before it is moved, turned and scaled. */
  box: Size & { left: number; top: number };
  placed: AnimatedStyle<ViewStyle>;
  /**
   * Written on each move of the handle and read by the corner styles, so the controls travel with
   * the layer before anything is stored.
   */
  live: SharedValue<LayerPlace>;
  guides: SharedValue<ArtworkAlignmentGuideState>;
  view: SharedValue<Zoom>;
  isShared: SharedValue<boolean>;
  viewportGestures: GestureType[];
  /** A worklet that keeps the live place, or goes back to where the layer was. */
  finish: (isDone: boolean, start: LayerPlace | undefined) => void;
};

/** What a screen reader changes with each step. */
const SCALE_STEP = 0.1;
const TURN_STEP = 15;

/**
 * Taken once when the module loads, without subscribing the component. This relies on the store
 * keeping the same action functions for its whole life.
 */
const { updateLayer, removeLayer } = useArtworkEditorStore.getState();

/** The frame of the selected layer, with a control on each corner. */
export function ArtworkLayerControls({
  layer: { id, flipX, flipY, scale, rotation },
  canvas,
  box,
  placed,
  live,
  guides,
  view,
  isShared,
  viewportGestures,
  finish,
}: ArtworkLayerControlsProps) {
  const { _ } = useLingui();
  const topLeft = useArtworkCornerStyle('topLeft', canvas, box, live, view);
  const topRight = useArtworkCornerStyle('topRight', canvas, box, live, view);
  const bottomLeft = useArtworkCornerStyle('bottomLeft', canvas, box, live, view);
  const bottomRight = useArtworkCornerStyle('bottomRight', canvas, box, live, view);

  // Set from touch-down until the gesture is finalized, and null between pulls, which makes stray
  // moves do nothing.
  const grip = useSharedValue<CornerGrip | null>(null);
  // A manual gesture decides its own state, so the pull is active from the first touch and needs
  // no minimum distance.
  const pull = Gesture.Manual()
    .withTestId(`artwork-layer-handle-${id}`)
    .onTouchesDown(({ allTouches: [finger], numberOfTouches }, manager) => {
      // Only a lone finger can pull. When a second one arrives, the gesture fails, `onFinalize`
      // gets false for `isDone`, and the layer goes back to its start.
      if (!finger || numberOfTouches > 1) {
        manager.fail();
        return;
      }
      guides.set(null);
      // Window coordinates, because the handle moves along with the corner: a position relative to
      // it would change under a finger that keeps still.
      const at = { x: finger.absoluteX, y: finger.absoluteY };
      // The zoom is read here only; `pullCorner` later gets just the grip and the finger.
      grip.set(gripCorner(live.get(), at, box, view.get().scale));
      manager.activate();
    })
    .onTouchesMove(({ allTouches: [finger] }) => {
      const from = grip.get();
      if (!from || !finger) return;
      // Once the viewport marks the touch as shared, the layer returns to its start and the move
      // is dropped. The gesture itself goes on, so this repeats with each further move until the
      // fingers lift.
      if (isShared.get()) {
        finish(false, from.start);
        return;
      }
      const pulled = pullCorner(from, { x: finger.absoluteX, y: finger.absoluteY });
      const { x, y, rotation: degrees } = pulled.place;
      live.set(pulled.place);
      // The place is an offset from the middle of the canvas, while guides count from its top left
      // corner: with a width of 300, an `x` of 20 becomes 170.
      const line = { centerX: canvas.width / 2 + x, centerY: canvas.height / 2 + y, degrees };
      // The turned line is there only while the angle is snapped. The id lets the overlay ignore
      // the state once another layer is selected.
      guides.set({
        layerId: id,
        vertical: null,
        horizontal: null,
        rotation: pulled.snapped ? line : null,
      });
    })
    .onTouchesUp((_event, manager) => manager.end())
    .onFinalize((_event, isDone) => {
      // Runs after success, failure and cancellation alike. The start is undefined if no grip was
      // taken, and it must be read before the grip is cleared.
      finish(isDone, grip.get()?.start);
      grip.set(null);
    });

  // An active gesture normally cancels the others, so without this relation a finger on the handle
  // would shut out the viewport's gestures.
  useGestureRelation(pull, 'simultaneousWith', viewportGestures);

  const percent = Math.round(scale * 100);
  const turnBy = (degrees: number) =>
    updateLayer(id, { rotation: snapArtworkRotation(rotation + degrees).rotation });
  // The keys have to match the names in `accessibilityActions` below; an unknown name does
  // nothing. Steps begin from the stored scale and rotation of this render, not from the live
  // place.
  const adjustments: Record<string, () => void> = {
    increment: () => updateLayer(id, { scale: clampScale(scale + SCALE_STEP) }),
    decrement: () => updateLayer(id, { scale: clampScale(scale - SCALE_STEP) }),
    left: () => turnBy(-TURN_STEP),
    right: () => turnBy(TURN_STEP),
  };
  // The frame takes no touches, so the layer beneath can still be reached through it. The slider
  // reports its scale in percent, so 0.9 is given as 90, with the rounded angle added in the text.
  return (
    <>
      <Animated.View
        className="absolute border-2 border-stroke-selected-brand"
        pointerEvents="none"
        style={[box, placed]}
        testID="artwork-layer-selection-frame"
      />
      <ArtworkCornerButton
        accessibilityLabel={_('ek6IQy' /* Flip vertically */)}
        animatedStyle={topLeft}
        icon={ArrowsVerticalIcon}
        onPress={() => updateLayer(id, { flipY: !flipY })}
      />
      <ArtworkCornerButton
        accessibilityLabel={_('G8uHZq' /* Delete layer */)}
        animatedStyle={topRight}
        icon={XIcon}
        onPress={() => removeLayer(id)}
      />
      <ArtworkCornerButton
        accessibilityLabel={_('TJuj1T' /* Flip horizontally */)}
        animatedStyle={bottomLeft}
        icon={ArrowsHorizontalIcon}
        onPress={() => updateLayer(id, { flipX: !flipX })}
      />
      <GestureDetector gesture={pull}>
        <Animated.View
          accessibilityActions={[
            { name: 'increment' },
            { name: 'decrement' },
            { name: 'left', label: _('0k5jFH' /* Rotate left */) },
            { name: 'right', label: _('Hh7A7n' /* Rotate right */) },
          ]}
          accessibilityLabel={_('qMu5Xt' /* Rotate and scale */)}
          accessible
          aria-valuemax={LARGEST_SCALE * 100}
          aria-valuemin={SMALLEST_SCALE * 100}
          aria-valuenow={percent}
          aria-valuetext={`${percent}%, ${Math.round(rotation)}°`}
          className={CORNER_CLASSES}
          onAccessibilityAction={({ nativeEvent }) => adjustments[nativeEvent.actionName]?.()}
          role="slider"
          style={bottomRight}
          testID="artwork-layer-rotate-handle"
        >
          <CornerFace icon={ArrowClockwiseIcon} />
        </Animated.View>
      </GestureDetector>
    </>
  );
}
