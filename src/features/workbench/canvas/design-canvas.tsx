import { Canvas, Fill, Group, Image, rect, type SkImage } from '@shopify/react-native-skia';
import { Fragment, type ReactNode, type Ref, useEffect, useLayoutEffect, useState } from 'react';
import { type LayoutChangeEvent, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import {
  type SharedValue,
  useAnimatedReaction,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useCSSVariable } from 'uniwind';

import { SPACING_TOKENS } from '@/components/ui/tokens';
import { SMOOTH } from '@/features/pictures/placed-picture';
import { useHeldPicture } from '@/features/pictures/use-held-picture';
import type { CanvasLayout, PatternTransform } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import {
  getPrintAreaConfig,
  hitTestInstanceRect,
  isPendingDefaultTransform,
  type Rect,
  safeArea,
  scalePrintArea,
} from '@/features/quick-design/geometry';
import { pictureInBox, toPicture } from '@/features/quick-design/picture-place';
import { type Side, SIDES } from '@/features/quick-design/sides';
import type {
  CanvasConfig,
  PlacementPreset,
  PrintAreaConfig,
} from '@/features/quick-design/templates/schema';
import { getLogger } from '@/lib/logger';

import {
  CanvasControls,
  CanvasEmptyOverlay,
  LayerButtons,
  UnseenPicture,
  UnseenProduct,
} from './canvas-controls';
import { FirstOutline, Outlines, SafeAreaOutline, SnapGuides } from './canvas-lines';
import { type HeldImages, layerKey } from './captures';
import { InstanceLayer } from './instance-layer';
import {
  type LivePattern,
  NO_PATTERN,
  type Pattern,
  type View as CanvasView,
  WHOLE_VIEW,
} from './live-pattern';
import { usePatternGestures } from './pattern-gestures';
import { type Guides, leaves, NO_GUIDES, type Size } from './pattern-motion';
import { type DesignCanvasHandle, useCanvasHandle } from './use-canvas-handle';
import { usePlacements } from './use-placements';

export type CanvasSafetyState = 'safe' | 'safety-exceeded' | 'print-exceeded';

const logger = getLogger('CANVAS');

type DesignCanvasProps = {
  ref?: Ref<DesignCanvasHandle>;
  canvasConfig: CanvasConfig;
  /** The product from each side. */
  photoUrls: Record<Side, string>;
  activeColor: string | null;
  activeSide: Side;
  placementPresets: PlacementPreset[];
  isPatternTransformGuideActive: boolean;
  onPatternTransformCommit: () => void;
  onSafetyStateChange: (state: CanvasSafetyState) => void;
  /** Whether all pictures of the side shown are there, so that it can be captured. */
  onWholeChange: (isWhole: boolean) => void;
  /** Stands in the middle of the print area. */
  emptyOverlay?: ReactNode;
};

/** The product with the design on it, which fingers move. */
export function DesignCanvas(props: DesignCanvasProps) {
  const { canvasConfig, photoUrls, activeColor, activeSide } = props;
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  const view = useSharedValue<CanvasView>(WHOLE_VIEW);
  // Both are held, so that the product turns over at once.
  const photos = { front: useHeldPicture(photoUrls.front), back: useHeldPicture(photoUrls.back) };
  const photo = photos[activeSide];
  const photoUrl = photoUrls[activeSide];
  const config = getPrintAreaConfig(canvasConfig, activeSide, activeColor);
  const fit = photo && fitPhoto(size, photo);
  const setCanvasLayout = useDesignStore((design) => design.setCanvasLayout);
  const { scaleRatio = 0, offsetX = 0, offsetY = 0 } = fit?.layout ?? {};
  // A layout effect, so that pictures are placed by this photo's layout from the first frame on.
  useLayoutEffect(() => {
    if (!(scaleRatio > 0)) return;
    const layout = { scaleRatio, offsetX, offsetY };
    logger.debug('Canvas layout', layout);
    setCanvasLayout(layout, photoUrl);
  }, [setCanvasLayout, scaleRatio, offsetX, offsetY, photoUrl]);

  const handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    if (width !== size.width || height !== size.height) setSize({ width, height });
  };
  return (
    <View
      className="flex-1 overflow-hidden bg-surface-grouped"
      onLayout={handleLayout}
      testID="design-canvas"
    >
      {fit && config && (
        <Scene
          {...props}
          config={config}
          layout={fit.layout}
          photo={{ image: photo.image, place: fit.place }}
          size={size}
          view={view}
        />
      )}
      {!photo && <UnseenProduct key={photoUrl} hasPhoto={photoUrl !== ''} />}
    </View>
  );
}

/** Whole, in the middle across, and from the top down. */
function fitPhoto({ width, height }: Size, photo: Size) {
  const scaleRatio = Math.min(
    Math.max(0, width - 2 * SPACING_TOKENS.panelInset) / photo.width,
    Math.max(0, height - 2 * SPACING_TOKENS.contentGap) / photo.height,
  );
  if (!(scaleRatio > 0)) return null;
  const offsetX = (width - photo.width * scaleRatio) / 2;
  const offsetY = SPACING_TOKENS.contentGap;
  return {
    layout: { scaleRatio, offsetX, offsetY },
    place: {
      x: offsetX,
      y: offsetY,
      width: photo.width * scaleRatio,
      height: photo.height * scaleRatio,
    },
  };
}

type SceneProps = DesignCanvasProps & {
  config: PrintAreaConfig;
  layout: CanvasLayout;
  photo: { image: SkImage; place: Rect };
  size: Size;
  /** Stays as it is when the product turns over. */
  view: SharedValue<CanvasView>;
};

function Scene({
  ref,
  config,
  layout,
  photo,
  size,
  view,
  activeSide,
  placementPresets,
  isPatternTransformGuideActive,
  onPatternTransformCommit,
  onSafetyStateChange,
  onWholeChange,
  emptyOverlay,
}: SceneProps) {
  const instancesBySide = useDesignStore((design) => design.instancesBySide);
  const instances = instancesBySide[activeSide];
  const selectedId = useDesignStore(({ selectedInstanceId }) => selectedInstanceId);
  const background = String(useCSSVariable('--color-surface-grouped'));
  const print = scalePrintArea(config, layout.scaleRatio, layout.offsetX, layout.offsetY);
  const safe = safeArea(print);

  const selected = instances.find(({ id }) => id === selectedId);
  const picture = pictureInBox(selected?.productArtwork);
  const isPlaced = selected !== undefined && !isPendingDefaultTransform(selected);
  const pattern = isPlaced && picture ? { key: selected.id, ...picture } : null;
  const [images, setImages] = useState<HeldImages>(new Map());
  const unseen = instances.find((instance) => !images.has(layerKey(instance)));
  const isWhole = unseen === undefined;
  useEffect(() => {
    onWholeChange(isWhole);
    return () => onWholeChange(false);
  }, [isWhole, onWholeChange]);

  const live = useSharedValue<LivePattern>(NO_PATTERN);
  const guides = useSharedValue<Guides>(NO_GUIDES);

  usePlacements({ activeSide, instances, print, config, placementPresets });
  const { key, translateX, translateY, scale, rotation, flipX, flipY }: LivePattern = isPlaced
    ? { ...selected, key: selected.id }
    : NO_PATTERN;
  // Wherever the store puts the selected picture, it shows at once, before the next frame. A new
  // variant of it, which may come while a finger moves it, changes nothing here.
  useLayoutEffect(() => {
    live.set({ key, translateX, translateY, scale, rotation, flipX, flipY });
  }, [live, key, translateX, translateY, scale, rotation, flipX, flipY]);
  useLayoutEffect(() => {
    if (instances.length === 0) view.set(WHOLE_VIEW);
  }, [instances.length, view]);

  useCanvasHandle(ref, {
    live,
    activeSide,
    config,
    print,
    safe,
    layout,
    photo,
    size,
    images,
    onTurned: onPatternTransformCommit,
  });
  useSafety({ live, pattern, print, safe, onSafetyStateChange });

  function selectAt(x: number, y: number) {
    const { instancesBySide, selectInstance, selectedInstanceId } = useDesignStore.getState();
    const hit = instancesBySide[activeSide].findLast((instance) => {
      const known = pictureInBox(instance.productArtwork);
      if (!known) return false;
      const { width, height } = known.size;
      return hitTestInstanceRect(x, y, toPicture(instance, known), width, height);
    });
    if (hit?.id !== selectedInstanceId) selectInstance(hit?.id ?? null);
  }
  function commit(moved: string, transform: PatternTransform, isNews: boolean) {
    const { selectedInstanceId, patternTransform, updatePatternTransform, pushHistory } =
      useDesignStore.getState();
    // Another picture may have been selected since, and must not take over this place.
    if (selectedInstanceId !== moved) return;
    const isChanged = (Object.keys(transform) as (keyof PatternTransform)[]).some(
      (field) => transform[field] !== patternTransform[field],
    );
    updatePatternTransform(transform);
    pushHistory();
    if (isChanged && isNews) onPatternTransformCommit();
  }
  const gesture = usePatternGestures({
    live,
    view,
    guides,
    pattern,
    snapArea: safe,
    canvas: size,
    isGuided: isPatternTransformGuideActive,
    onTapAt: selectAt,
    onStart: onPatternTransformCommit,
    onCommit: commit,
  });

  const viewTransform = useDerivedValue(() => {
    const { scale, x, y } = view.get();
    return [{ translateX: x }, { translateY: y }, { scale }];
  });
  const clip = rect(print.x, print.y, print.width, print.height);
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View className="absolute inset-0">
          <Canvas style={size}>
            <Fill color={background} />
            <FirstOutline color={background} />
            <Group transform={viewTransform}>
              <Image fit="fill" image={photo.image} sampling={SMOOTH} {...photo.place} />
              <Group clip={clip}>
                {/* Those of the other side are held ready, unseen. */}
                {SIDES.map((side) => (
                  <Fragment key={side}>
                    {instancesBySide[side].map((instance) => (
                      <InstanceLayer
                        key={instance.id}
                        instance={instance}
                        isShown={side === activeSide}
                        live={live}
                        onImagesChange={setImages}
                      />
                    ))}
                  </Fragment>
                ))}
              </Group>
              <SafeAreaOutline {...safe} />
              <Outlines live={live} pattern={pattern} print={print} />
              <SnapGuides area={safe} guides={guides} />
            </Group>
          </Canvas>
        </View>
      </GestureDetector>
      <LayerButtons instances={instances} view={view} />
      {emptyOverlay && (
        <CanvasEmptyOverlay area={safe} view={view}>
          {emptyOverlay}
        </CanvasEmptyOverlay>
      )}
      {unseen && (
        <CanvasEmptyOverlay area={safe} view={view}>
          <UnseenPicture key={layerKey(unseen)} {...unseen} />
        </CanvasEmptyOverlay>
      )}
      {pattern && (
        <CanvasControls key={pattern.key} canvas={size} live={live} pattern={pattern} view={view} />
      )}
    </>
  );
}

type SafetyParts = {
  live: SharedValue<LivePattern>;
  pattern: Pattern | null;
  print: Rect;
  safe: Rect;
  onSafetyStateChange: (state: CanvasSafetyState) => void;
};

/** Tells when the selected picture comes too near to an edge of the print area, or leaves it. */
function useSafety({ live, pattern, print, safe, onSafetyStateChange }: SafetyParts): void {
  useAnimatedReaction(
    (): CanvasSafetyState => {
      const current = live.get();
      if (current.key !== pattern?.key) return 'safe';
      const picture = toPicture(current, pattern);
      if (leaves(picture, pattern.size, print)) return 'print-exceeded';
      return leaves(picture, pattern.size, safe) ? 'safety-exceeded' : 'safe';
    },
    (state, before) => {
      if (state !== before) scheduleOnRN(onSafetyStateChange, state);
    },
    [live, pattern, print, safe, onSafetyStateChange],
  );
}
