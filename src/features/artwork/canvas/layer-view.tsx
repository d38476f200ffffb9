/*
 * Shows one layer of the artwork and lets one finger select or move it. While a drag lasts, its
 * place is kept in the shared value `live`, from which the animated style draws without a render.
 * At the end, `finish` either hands that place to `commit` on the React thread, which writes it to
 * the store, or puts the layer back where the drag began. A selected layer also gets its controls,
 * which share `live`, `guides` and `finish` with the drag.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector, type GestureType } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { ariaState } from '@/components/ui/accessibility-state';
import { DetailedBox } from '@/components/ui/detailed-box';
import { useGestureRelation } from '@/components/ui/gesture-relation';
import { Image } from '@/components/ui/image';
import type { Point, Zoom } from '@/components/ui/zoom-motion';

import { useArtworkEditorStore } from '../artwork-store';
import type { ArtworkLayer } from '../document';
import type { MeasuredImages } from '../measured-images';
import { ArtworkLayerControls } from './layer-controls';
import { clampScale, type LayerPlace, moveLayer } from './layer-motion';
import type { ArtworkAlignmentGuideState, ArtworkSnapBounds, Size } from './snapping';

const TAP_SLOP = 10;

type ArtworkLayerViewProps = {
  accessibilityLabel: string;
  layer: ArtworkLayer;
  frame: Size;
  canvas: Size;
  images: MeasuredImages;
  snapTargets: ArtworkSnapBounds[];
  guides: SharedValue<ArtworkAlignmentGuideState>;
  view: SharedValue<Zoom>;
  /** A second finger came down, perhaps beside the layer: from then on both belong to the view. */
  isShared: SharedValue<boolean>;
  viewportGestures: GestureType[];
  interactionEnabled: boolean;
  selected: boolean;
};

const { selectLayer, updateLayer } = useArtworkEditorStore.getState();

/** One picture of the artwork. What a finger does to it reaches the document when the finger is up. */
export function ArtworkLayerView({
  accessibilityLabel,
  layer,
  frame,
  canvas,
  images,
  snapTargets,
  guides,
  view,
  isShared,
  viewportGestures,
  interactionEnabled,
  selected,
}: ArtworkLayerViewProps) {
  const { id, uri, flipX, flipY, opacity, translateX, translateY, scale, rotation } = layer;
  // The document holds shares of the canvas, while `live` holds points: a share of 0.25 on a
  // canvas 300 wide is 75. `commit` divides by the same size to get back.
  const [x, y] = [translateX * canvas.width, translateY * canvas.height];
  const live = useSharedValue<LayerPlace>({ x, y, scale, rotation });
  // Set only while a drag runs. Each update reckons from this start and not from the last place,
  // so a snap does not add up from one update to the next.
  const held = useSharedValue<{ start: LayerPlace; finger: Point } | null>(null);

  // Only when its place changes: a picture that arrives must not move the layer under the finger.
  useEffect(() => live.set({ x, y, scale, rotation }), [x, y, scale, rotation, live]);

  const toggleSelection = () => selectLayer(selected ? null : id);
  const commit = (place: LayerPlace) => {
    // Looked up at the time of the call, since the layer may be gone from the store by the time
    // the animation thread's call arrives.
    const known = useArtworkEditorStore.getState().layers.find((each) => each.id === id);
    if (!known) return;
    const changed = {
      translateX: place.x / canvas.width,
      translateY: place.y / canvas.height,
      scale: clampScale(place.scale),
      rotation: place.rotation,
    };
    const names = Object.keys(changed) as (keyof typeof changed)[];
    // A tap on the handle changes nothing, so it gets no step in undo.
    if (names.some((name) => changed[name] !== known[name])) updateLayer(id, changed);
  };

  /** The finger is up, or another came down: then all is as before. */
  const finish = (isDone: boolean, start: LayerPlace | undefined) => {
    'worklet';
    // The lines go away even without a start, as when the pan ends before it began; there is then
    // no place to keep or restore.
    guides.set(null);
    if (!start) return;
    if (isDone && !isShared.get()) scheduleOnRN(commit, live.get());
    else live.set(start);
  };
  const tap = Gesture.Tap()
    .maxDistance(TAP_SLOP)
    .withTestId(`artwork-layer-tap-${id}`)
    .onEnd(() => {
      // With a second finger down the touch belongs to the view, so the selection stays as it is.
      if (!isShared.get()) scheduleOnRN(toggleSelection);
    });
  // Takes part only once the layer is selected; before that, the layer answers to taps alone.
  const move = Gesture.Pan()
    .maxPointers(1)
    .withTestId(`artwork-layer-pan-${id}`)
    .onStart(({ absoluteX, absoluteY }) => {
      guides.set(null);
      held.set({ start: live.get(), finger: { x: absoluteX, y: absoluteY } });
    })
    .onUpdate(({ absoluteX, absoluteY }) => {
      const from = held.get();
      if (!from) return;
      // The layer goes back at once, not only when the finger is up. `held` stays set, so
      // `onFinalize` restores the same start again.
      if (isShared.get()) {
        finish(false, from.start);
        return;
      }
      // Measured on the screen; `moveLayer` divides it by the zoom. At twice the size, 30 points
      // of the finger move the layer by 15 points of the canvas.
      const by = { x: absoluteX - from.finger.x, y: absoluteY - from.finger.y };
      const surroundings = { ...canvas, targets: snapTargets, zoom: view.get().scale };
      const moved = moveLayer(from.start, by, frame, surroundings);
      live.set(moved.place);
      guides.set({ layerId: id, ...moved.guides, rotation: null });
    })
    .onFinalize((_event, isDone) => {
      // Must come before `held` is emptied, because the start is read from it.
      finish(isDone, held.get()?.start);
      held.set(null);
    });
  // The gestures of the view have to run beside these two, or a second finger on the layer would
  // not reach the pinch.
  useGestureRelation(tap, 'simultaneousWith', viewportGestures);
  useGestureRelation(move, 'simultaneousWith', viewportGestures);
  // The order matters. The shift comes first, so that it is in points of the canvas whatever the
  // scale and angle; the flips come last, so that they mirror the picture along its own axes and
  // leave its rotation alone.
  const placed = useAnimatedStyle(() => {
    const place = live.get();
    return {
      transform: [
        { translateX: place.x },
        { translateY: place.y },
        { scale: place.scale },
        { rotate: `${place.rotation}deg` },
        { scaleX: flipX ? -1 : 1 },
        { scaleY: flipY ? -1 : 1 },
      ],
    };
  });
  // Centred without any shift, so that x = 0 and y = 0 mean the middle of the canvas: a frame 150
  // wide on a canvas of 300 starts at 75.
  const box = {
    ...frame,
    left: (canvas.width - frame.width) / 2,
    top: (canvas.height - frame.height) / 2,
  };
  // The picture keeps its place among the views, or it would be loaded again.
  const gesture = !interactionEnabled
    ? Gesture.Manual()
    : selected
      ? Gesture.Exclusive(move, tap)
      : tap;
  // The accessibility action does not pass through the gestures, so it has to check
  // `interactionEnabled` itself.
  const picture = (
    <Animated.View
      {...ariaState({ selected, disabled: !interactionEnabled })}
      accessibilityActions={[{ name: 'activate' }]}
      accessibilityLabel={accessibilityLabel}
      accessible
      className="absolute"
      onAccessibilityAction={() => interactionEnabled && toggleSelection()}
      role="button"
      style={[box, placed, { opacity }]}
      testID={`artwork-layer-image-${id}`}
    >
      <DetailedBox {...frame}>
        <Image
          accessible={false}
          className="size-full"
          contentFit="contain"
          imageDelivery="source"
          onError={() => images.noteFailure(id, uri)}
          onLoad={({ source }) => images.noteSize(id, uri, source)}
          recyclingKey={`${id}:${uri}`}
          source={uri}
          transition={0}
        />
      </DetailedBox>
    </Animated.View>
  );
  // The controls lie beside the clipping view and not in it, so a handle past the edge of the
  // canvas is not cut off. "box-none" lets touches through where these wrappers have nothing of
  // their own.
  return (
    <View pointerEvents="box-none" style={StyleSheet.absoluteFill}>
      <View
        className="overflow-hidden"
        pointerEvents="box-none"
        style={StyleSheet.absoluteFill}
        testID="artwork-layer-image-clip"
      >
        <GestureDetector gesture={gesture}>{picture}</GestureDetector>
      </View>
      {selected && (
        <ArtworkLayerControls
          box={box}
          canvas={canvas}
          finish={finish}
          guides={guides}
          isShared={isShared}
          layer={layer}
          live={live}
          placed={placed}
          view={view}
          viewportGestures={viewportGestures}
        />
      )}
    </View>
  );
}
