import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { ArrowsHorizontalIcon } from 'phosphor-react-native/src/icons/ArrowsHorizontal';
import { ArrowsVerticalIcon } from 'phosphor-react-native/src/icons/ArrowsVertical';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector, type GestureType } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Image } from '@/components/ui/image';
import type { Point, Zoom } from '@/components/ui/zoom-motion';

import { useArtworkEditorStore } from '../artwork-store';
import type { ArtworkLayer } from '../document';
import type { MeasuredImages } from '../measured-images';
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
  type LayerPlace,
  moveLayer,
  pullCorner,
} from './layer-motion';
import type { ArtworkAlignmentGuideState, ArtworkSnapBounds, Size } from './snapping';

const TAP_SLOP = 10;

type ArtworkLayerViewProps = {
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

const placeOf = (
  { translateX, translateY, scale, rotation }: ArtworkLayer,
  canvas: Size,
): LayerPlace => ({
  x: translateX * canvas.width,
  y: translateY * canvas.height,
  scale,
  rotation,
});

/** One picture of the artwork. What a finger does to it reaches the document when the finger is up. */
export function ArtworkLayerView({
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
  const { _ } = useLingui();
  const { id, uri, flipX, flipY, opacity, translateX, translateY, scale, rotation } = layer;
  const live = useSharedValue(placeOf(layer, canvas));
  const held = useSharedValue<{ start: LayerPlace; finger: Point } | null>(null);
  const grip = useSharedValue<CornerGrip | null>(null);

  // Only when its place changes: a picture that arrives must not move the layer under the finger.
  useEffect(() => {
    live.set({
      x: translateX * canvas.width,
      y: translateY * canvas.height,
      scale,
      rotation,
    });
  }, [translateX, translateY, scale, rotation, canvas.width, canvas.height, live]);

  const { selectLayer, updateLayer, removeLayer } = useArtworkEditorStore.getState();
  const toggleSelection = () => selectLayer(selected ? null : id);
  const commit = (place: LayerPlace) => {
    const known = useArtworkEditorStore.getState().layers.find((each) => each.id === id);
    if (!known) return;
    const changed = {
      translateX: place.x / canvas.width,
      translateY: place.y / canvas.height,
      scale: clampScale(place.scale),
      rotation: place.rotation,
    };
    const names = Object.keys(changed) as (keyof typeof changed)[];
    // A tap on the handle is no change to come back from.
    if (names.some((name) => changed[name] !== known[name])) updateLayer(id, changed);
  };

  /** The finger is up, or another came down: then all is as before. */
  const finish = (isDone: boolean, start: LayerPlace | undefined) => {
    'worklet';
    guides.set(null);
    if (!start) return;
    if (isDone && !isShared.get()) scheduleOnRN(commit, live.get());
    else live.set(start);
  };
  const tap = Gesture.Tap()
    .maxDistance(TAP_SLOP)
    .withTestId(`artwork-layer-tap-${id}`)
    .simultaneousWithExternalGesture(...viewportGestures)
    .onEnd(() => {
      if (!isShared.get()) scheduleOnRN(toggleSelection);
    });
  const move = Gesture.Pan()
    .maxPointers(1)
    .withTestId(`artwork-layer-pan-${id}`)
    .simultaneousWithExternalGesture(...viewportGestures)
    .onStart(({ absoluteX, absoluteY }) => {
      guides.set(null);
      held.set({ start: live.get(), finger: { x: absoluteX, y: absoluteY } });
    })
    .onUpdate(({ absoluteX, absoluteY }) => {
      const from = held.get();
      if (!from) return;
      if (isShared.get()) {
        guides.set(null);
        live.set(from.start);
        return;
      }
      const by = { x: absoluteX - from.finger.x, y: absoluteY - from.finger.y };
      const surroundings = { ...canvas, targets: snapTargets, zoom: view.get().scale };
      const moved = moveLayer(from.start, by, frame, surroundings);
      live.set(moved.place);
      guides.set({ layerId: id, ...moved.guides, rotation: null });
    })
    .onFinalize((_event, isDone) => {
      finish(isDone, held.get()?.start);
      held.set(null);
    });
  const pull = Gesture.Manual()
    .withTestId(`artwork-layer-handle-${id}`)
    .simultaneousWithExternalGesture(...viewportGestures)
    .onTouchesDown(({ allTouches: [finger], numberOfTouches }, manager) => {
      if (!finger || numberOfTouches > 1) {
        manager.fail();
        return;
      }
      guides.set(null);
      const at = { x: finger.absoluteX, y: finger.absoluteY };
      grip.set(gripCorner(live.get(), at, frame, view.get().scale));
      manager.activate();
    })
    .onTouchesMove(({ allTouches: [finger] }) => {
      const from = grip.get();
      if (!from || !finger || isShared.get()) return;
      const pulled = pullCorner(from, { x: finger.absoluteX, y: finger.absoluteY });
      const { x, y, rotation: degrees } = pulled.place;
      live.set(pulled.place);
      const line = { centerX: canvas.width / 2 + x, centerY: canvas.height / 2 + y, degrees };
      guides.set({
        layerId: id,
        vertical: null,
        horizontal: null,
        rotation: pulled.snapped ? line : null,
      });
    })
    .onTouchesUp((_event, manager) => manager.end())
    .onFinalize((_event, isDone) => {
      finish(isDone, grip.get()?.start);
      grip.set(null);
    });

  const placed = useAnimatedStyle(() => {
    const { x, y, scale: liveScale, rotation: degrees } = live.get();
    return {
      transform: [
        { translateX: x },
        { translateY: y },
        { scale: liveScale },
        { rotate: `${degrees}deg` },
        { scaleX: flipX ? -1 : 1 },
        { scaleY: flipY ? -1 : 1 },
      ],
    };
  });
  const topLeft = useArtworkCornerStyle('topLeft', canvas, frame, live, view);
  const topRight = useArtworkCornerStyle('topRight', canvas, frame, live, view);
  const bottomLeft = useArtworkCornerStyle('bottomLeft', canvas, frame, live, view);
  const bottomRight = useArtworkCornerStyle('bottomRight', canvas, frame, live, view);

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
  const picture = (
    <Animated.View
      className="absolute"
      style={[box, placed, { opacity }]}
      testID={`artwork-layer-image-${id}`}
    >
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
    </Animated.View>
  );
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
              accessibilityLabel={_('qMu5Xt' /* Rotate and scale */)}
              accessibilityRole="adjustable"
              accessible
              className={CORNER_CLASSES}
              style={bottomRight}
              testID="artwork-layer-rotate-handle"
            >
              <CornerFace icon={ArrowClockwiseIcon} />
            </Animated.View>
          </GestureDetector>
        </>
      )}
    </View>
  );
}
