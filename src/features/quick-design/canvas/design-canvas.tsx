/*
 * Draws the product photo with the pictures of one side on it, and lets gestures and outside
 * buttons place them. `DesignCanvas` measures itself, fits the photo and stores that layout;
 * `Scene` derives the print and safe areas from it and draws the layers. A transform lives in two
 * places: the design store keeps the lasting one, and the shared value `live` holds the selected
 * picture's while it moves. Store changes are copied into `live`, and finished moves are written
 * back and pushed to the history. Images loaded by the layers are collected in a map that the
 * captures use.
 */
import {
  Canvas,
  DashPathEffect,
  Fill,
  Group,
  Image,
  Line,
  Rect as SkiaRect,
  rect,
  type SkImage,
  vec,
} from '@shopify/react-native-skia';
import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useState,
} from 'react';
import { type LayoutChangeEvent, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  FadeIn,
  type SharedValue,
  useAnimatedReaction,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useCSSVariable } from 'uniwind';

import { Spinner } from '@/components/ui/spinner';
import { MOTION_TOKENS, SPACING_TOKENS } from '@/components/ui/tokens';
import { placedMatrix, SMOOTH } from '@/features/pictures/placed-picture';
import { useHeldPicture } from '@/features/pictures/use-held-picture';

import type { CanvasLayout, DesignInstance, PatternTransform } from '../design-instance';
import { useDesignStore } from '../design-store';
import {
  calculateDefaultTransform,
  getPrintAreaConfig,
  hitTestInstanceRect,
  isPendingDefaultTransform,
  type Rect,
  safeArea,
  scalePrintArea,
} from '../geometry';
import { placeOf } from '../picture-place';
import type { Side } from '../sides';
import type { CanvasConfig, PlacementPreset } from '../templates/template-schema';
import { CanvasControls, CanvasEmptyOverlay, UnseenPicture } from './canvas-controls';
import {
  captureDraftThumbnail,
  drawPatternArea,
  type HeldImages,
  layerKey,
  savePatternArea,
} from './captures';
import { learnPictureSizes } from './learn-picture-sizes';
import { type LivePattern, NO_PATTERN, type View as CanvasView, WHOLE_VIEW } from './live-pattern';
import { usePatternGestures } from './pattern-gestures';
import { type Guides, leaves, NO_GUIDES, type Size, wrapDegrees } from './pattern-motion';
import { isUsablePreset, presetToTransform } from './placement-presets';

/**
 * Describes the selected picture only. It is 'safe' too when nothing is selected or the picture
 * has no size or place yet.
 */
export type CanvasSafetyState = 'safe' | 'safety-exceeded' | 'print-exceeded';

/**
 * Works on the side shown. Fitting, presets and resetting need a selected picture whose pixel size
 * is known; otherwise they change nothing and leave the history alone.
 */
export type DesignCanvasHandle = {
  rotateBy90: () => void;
  /** Only the canvas shows it, unless it is final. */
  setRotation: (degrees: number, isFinal: boolean) => void;
  /**
   * Fits into the safe area, not the whole print area, and turns the picture upright. Its flips
   * stay.
   */
  fitToArea: () => void;
  applyPlacementPreset: (preset: PlacementPreset) => void;
  /**
   * Undoes flips as well as the place.
   */
  resetPosition: () => void;
  /** The design of the side shown, cut to its print area: as a file, or an image to release. */
  capturePatternArea: () => string | null;
  capturePatternAreaImage: (maxLongEdge?: number) => SkImage | null;
  captureDraftThumbnail: () => string | null;
};

type DesignCanvasProps = {
  ref?: Ref<DesignCanvasHandle>;
  canvasConfig: CanvasConfig;
  /**
   * While this is an empty string no spinner is shown, as there is no photo to wait for.
   */
  templateImageUrl: string;
  activeColor: string | null;
  activeSide: Side;
  placementPresets: PlacementPreset[];
  isPatternTransformGuideActive: boolean;
  /**
   * Handed to the gestures as their `onStart`, and also called by `commit` after a change that
   * counts as news.
   */
  onPatternTransformCommit: () => void;
  onSafetyStateChange: (state: CanvasSafetyState) => void;
  /** Stands in the middle of the print area. */
  emptyOverlay?: ReactNode;
};

const OUTLINE = { strokeWidth: 1.5, style: 'stroke' } as const;

/** The product with the design on it, which fingers move. */
export function DesignCanvas(props: DesignCanvasProps) {
  const { canvasConfig, templateImageUrl, activeColor, activeSide, emptyOverlay } = props;
  // Zero until the first layout. `fitPhoto` then finds no room and returns null, so no scene is
  // mounted.
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  // Held here and not in `Scene`, whose key changes with the side and the photo: the remount would
  // otherwise throw the zoom and position away.
  const view = useSharedValue<CanvasView>(WHOLE_VIEW);
  const photo = useHeldPicture(templateImageUrl);
  const config = getPrintAreaConfig(canvasConfig, activeSide, activeColor);
  const fit = photo && fitPhoto(size, photo);
  const setCanvasLayout = useDesignStore((design) => design.setCanvasLayout);
  // Taken apart into numbers because `fitPhoto` builds new objects on each call. As effect
  // dependencies, numbers store the layout only when it really differs; a ratio of 0 means there
  // is no fit, and nothing is stored.
  const { scaleRatio = 0, offsetX = 0, offsetY = 0 } = fit?.layout ?? {};
  // Before any picture is placed, and before one is drawn where the other side's photo had it.
  useLayoutEffect(() => {
    if (scaleRatio > 0) setCanvasLayout({ scaleRatio, offsetX, offsetY }, templateImageUrl);
  }, [setCanvasLayout, scaleRatio, offsetX, offsetY, templateImageUrl]);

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
          // What is empty is filled anew where the area lies elsewhere.
          key={`${activeSide}-${templateImageUrl}`}
          config={config}
          emptyOverlay={emptyOverlay}
          layout={fit.layout}
          photo={{ image: photo, place: fit.place }}
          size={size}
          view={view}
        />
      )}
      {!photo && templateImageUrl !== '' && (
        <Animated.View
          // Most photos are there sooner.
          entering={FadeIn.delay(300).duration(MOTION_TOKENS.transition)}
          className="absolute inset-0 items-center justify-center"
        >
          <Spinner size="lg" />
        </Animated.View>
      )}
    </View>
  );
}

/** Whole, in the middle across, and from the top down. */
function fitPhoto({ width, height }: Size, photo: SkImage) {
  const [photoWidth, photoHeight] = [photo.width(), photo.height()];
  // The smaller ratio wins, so that neither side overflows. If 300 by 400 remain inside the
  // margins, a photo of 1000 by 2000 gives 0.3 and 0.2; with 0.2 it is drawn 200 by 400.
  const scaleRatio = Math.min(
    Math.max(0, width - 2 * SPACING_TOKENS.panelInset) / photoWidth,
    Math.max(0, height - 2 * SPACING_TOKENS.contentGap) / photoHeight,
  );
  // Written as a negation so that NaN, which 0 / 0 gives, is turned away along with 0.
  if (!(scaleRatio > 0)) return null;
  const offsetX = (width - photoWidth * scaleRatio) / 2;
  const offsetY = SPACING_TOKENS.contentGap;
  return {
    layout: { scaleRatio, offsetX, offsetY },
    place: {
      ...{ x: offsetX, y: offsetY },
      ...{ width: photoWidth * scaleRatio, height: photoHeight * scaleRatio },
    },
  };
}

type SceneProps = DesignCanvasProps & {
  /**
   * Without its null case: the scene is mounted only when the side has a print area.
   */
  config: NonNullable<ReturnType<typeof getPrintAreaConfig>>;
  /**
   * Leads from photo pixels to canvas points: the scale first, then the offsets.
   */
  layout: CanvasLayout;
  photo: { image: SkImage; place: Rect };
  size: Size;
  /** Stays as it is when the product turns over. */
  view: SharedValue<CanvasView>;
};

/**
 * Gives undefined for a null id, and also when the selected picture is not among these instances,
 * so callers must handle both.
 */
const selectedOf = (instances: DesignInstance[], id: string | null) =>
  instances.find((instance) => instance.id === id);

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
  emptyOverlay,
}: SceneProps) {
  const instances = useDesignStore((design) => design.instancesBySide[activeSide]);
  const selectedId = useDesignStore(({ selectedInstanceId }) => selectedInstanceId);
  const background = String(useCSSVariable('--color-surface-grouped'));
  const print = scalePrintArea(config, layout.scaleRatio, layout.offsetX, layout.offsetY);
  const safe = safeArea(print);

  const selected = selectedOf(instances, selectedId);
  const box = selected?.productArtwork.box;
  const isPlaced = selected !== undefined && !isPendingDefaultTransform(selected);
  // Null until the selected picture has a known size and a settled place. Gestures, frame and
  // controls all take their picture from here, so none of them works with a provisional transform.
  const pattern = selected && box && isPlaced ? { key: selected.id, size: box } : null;
  // Filled and emptied by the mounted `InstanceLayer`s under their layer keys. The captures draw
  // from it.
  const [images, setImages] = useState<HeldImages>(new Map());
  // The first picture whose image has not been reported yet; an overlay stands in for it until its
  // layer reports one.
  const unseen = instances.find((instance) => !images.has(layerKey(instance)));

  // The selected picture's transform together with its key. Readers compare the key before they
  // trust the numbers, since a new selection is rendered before this value follows.
  const live = useSharedValue<LivePattern>(NO_PATTERN);
  const guides = useSharedValue<Guides>(NO_GUIDES);

  usePlacements({ activeSide, instances, print, config, placementPresets });
  // Single values instead of one object, so the effect below runs only when one of them changes. A
  // fresh object on each render would overwrite `live` in the middle of a gesture.
  const { key, translateX, translateY, scale, rotation, flipX, flipY }: LivePattern = isPlaced
    ? { ...selected, key: selected.id }
    : NO_PATTERN;
  // Wherever the store puts the selected picture, it shows at once, before the next frame. A new
  // variant of it, which may come while a finger moves it, changes nothing here.
  useLayoutEffect(() => {
    live.set({ key, translateX, translateY, scale, rotation, flipX, flipY });
  }, [live, key, translateX, translateY, scale, rotation, flipX, flipY]);
  // Once the side has no pictures left, zoom and position go back to the whole view.
  useLayoutEffect(() => {
    if (instances.length === 0) view.set(WHOLE_VIEW);
  }, [instances.length, view]);

  useCanvasHandle(ref, { live, activeSide, config, print, safe, layout, photo, size, images });
  useSafety({ live, pattern, print, safe, onSafetyStateChange });

  function selectAt(x: number, y: number) {
    const { instancesBySide, selectInstance, selectedInstanceId } = useDesignStore.getState();
    // Searches from the end because later instances are drawn on top, so the uppermost picture
    // under the finger is chosen. Pictures of unknown size cannot be hit, and a tap beside all of
    // them clears the selection.
    const hit = instancesBySide[activeSide].findLast((instance) => {
      const known = instance.productArtwork.box;
      return known && hitTestInstanceRect(x, y, instance, known.width, known.height);
    });
    if (hit?.id !== selectedInstanceId) selectInstance(hit?.id ?? null);
  }
  function commit(moved: string, transform: PatternTransform, isNews: boolean) {
    const { selectedInstanceId, patternTransform, updatePatternTransform, pushHistory } =
      useDesignStore.getState();
    // Another picture may have been selected since, and must not take over this place.
    if (selectedInstanceId !== moved) return;
    // Compares only the fields that `transform` carries, against the values read before the
    // update. An unchanged transform is still stored and pushed to the history, but is not
    // announced.
    const isChanged = (Object.keys(transform) as (keyof PatternTransform)[]).some(
      (field) => transform[field] !== patternTransform[field],
    );
    updatePatternTransform(transform);
    pushHistory();
    if (isChanged && isNews) onPatternTransformCommit();
  }
  const gesture = usePatternGestures({
    ...{ live, view, guides, pattern, snapArea: safe, canvas: size },
    isGuided: isPatternTransformGuideActive,
    onTapAt: selectAt,
    onStart: onPatternTransformCommit,
    onCommit: commit,
  });

  // Scales first and then shifts: with scale 2 and x 10, a point at 30 lands on 70. Photo,
  // pictures, outlines and guides share this group and stay in line; the background fill lies
  // outside it and does not move.
  const viewTransform = useDerivedValue(() => {
    const { scale, x, y } = view.get();
    return [{ translateX: x }, { translateY: y }, { scale }];
  });
  // Cuts only the pictures. The frame and guides are drawn outside the clipped group, so they
  // remain visible where a picture sticks out of the print area.
  const clip = rect(print.x, print.y, print.width, print.height);
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View className="absolute inset-0">
          <Canvas style={size}>
            <Fill color={background} />
            <Group transform={viewTransform}>
              <Image fit="fill" image={photo.image} sampling={SMOOTH} {...photo.place} />
              <Group clip={clip}>
                {instances.map((instance) => (
                  <InstanceLayer
                    key={layerKey(instance)}
                    instance={instance}
                    live={live}
                    onImagesChange={setImages}
                  />
                ))}
              </Group>
              <SkiaRect {...safe} {...OUTLINE} color="rgba(0, 0, 0, 0.5)">
                <DashPathEffect intervals={[6, 4]} />
              </SkiaRect>
              <Outlines live={live} pattern={pattern} print={print} />
              <SnapGuides area={safe} guides={guides} />
            </Group>
          </Canvas>
        </View>
      </GestureDetector>
      {emptyOverlay && (
        <CanvasEmptyOverlay area={safe} view={view}>
          {emptyOverlay}
        </CanvasEmptyOverlay>
      )}
      {unseen && (
        <CanvasEmptyOverlay area={safe} view={view}>
          <UnseenPicture key={layerKey(unseen)} id={unseen.id} />
        </CanvasEmptyOverlay>
      )}
      {pattern && <CanvasControls live={live} size={pattern.size} view={view} />}
    </>
  );
}

type Placing = Pick<SceneProps, 'activeSide' | 'config' | 'placementPresets'> & {
  instances: DesignInstance[];
  print: Rect;
};

/** Gives new and restored pictures their place, as soon as their size is known. */
function usePlacements({ activeSide, instances, print, config, placementPresets }: Placing): void {
  // An effect event, so it sees the latest presets and areas without making the effect below run
  // again for each of them.
  const place = useEffectEvent(() => {
    const design = useDesignStore.getState();
    const { selectedInstanceId, _pendingDraftRestore, _history } = design;
    const selected = selectedOf(design.instancesBySide[activeSide], selectedInstanceId);
    const box = selected?.productArtwork.box;
    // New means measured, still waiting for its first place, and not listed in a draft that is
    // being restored: a restored picture must not be moved by a preset.
    const isNew =
      selected !== undefined &&
      box !== undefined &&
      isPendingDefaultTransform(selected) &&
      !_pendingDraftRestore?.[activeSide].some(({ id }) => id === selected.id);
    // The first preset that is both marked as default and usable with this print area. If there is
    // none, the picture is left to `settleSide`.
    const preset = placementPresets.find((each) => each.isDefault && isUsablePreset(each, config));
    if (isNew && preset) {
      design.updatePatternTransform(presetPlace(preset, config, print, box));
    }
    design.settleSide('front');
    design.settleSide('back');
    // Read again because `design` is the state from before the updates and would still show the
    // picture without a place.
    const settled = useDesignStore.getState();
    const now = selectedOf(settled.instancesBySide[activeSide], selectedInstanceId);
    // The state in which the user finds it is the first one to come back to.
    if (now && !isPendingDefaultTransform(now) && (isNew || _history.length === 0)) {
      settled.pushHistory({ markDirty: false });
    }
  });
  // Places at once what has a known size, and tries again when the missing sizes have been looked
  // up. Placing changes the instances and so starts the effect anew, but by then the picture is no
  // longer pending and no preset is applied twice.
  useEffect(() => {
    let isGone = false;
    place();
    void learnPictureSizes(activeSide).then(() => {
      if (!isGone) place();
    });
    // The lookup cannot be called back, so its late answer is ignored after a change of side,
    // instances or print area, or after unmounting.
    return () => {
      isGone = true;
    };
  }, [activeSide, instances, print.x, print.width]);
}

/**
 * Joins what a preset needs: the print area on the canvas, its physical size in centimetres, and
 * the picture's size in pixels.
 */
const presetPlace = (
  preset: PlacementPreset,
  config: SceneProps['config'],
  print: Rect,
  { width, height }: Size,
): PatternTransform =>
  presetToTransform(
    preset,
    print,
    config.physicalPrintWidthCm,
    config.physicalPrintHeightCm,
    width,
    height,
  );

type HandleParts = Pick<SceneProps, 'activeSide' | 'config' | 'layout' | 'photo' | 'size'> & {
  live: SharedValue<LivePattern>;
  print: Rect;
  safe: Rect;
  images: HeldImages;
};

/** What buttons beside the canvas do to the selected picture. */
function useCanvasHandle(ref: SceneProps['ref'], parts: HandleParts): void {
  const { live, activeSide, config, print, safe, layout, photo, size, images } = parts;
  useImperativeHandle(ref, () => {
    // Hands the selected picture's pixel size to `choose` and stores the transform that comes
    // back. The result tells whether there was such a picture, so that callers add to the history
    // only after a real change.
    const place = (choose: (box: Size) => PatternTransform) => {
      const { instancesBySide, selectedInstanceId, updatePatternTransform } =
        useDesignStore.getState();
      const box = selectedOf(instancesBySide[activeSide], selectedInstanceId)?.productArtwork.box;
      if (!box) return false;
      updatePatternTransform(choose(box));
      return true;
    };
    const note = () => useDesignStore.getState().pushHistory();
    // Each call turns the picture on the canvas through `live`. Only a final one reaches the store
    // and the history, so a control that is dragged leaves one step behind instead of dozens.
    const setRotation = (degrees: number, isFinal: boolean) => {
      const rotation = wrapDegrees(degrees);
      // The rest of the value is spread in to keep its key and place; without the key the layers
      // would no longer recognise the picture as theirs.
      live.set({ ...live.get(), rotation });
      if (!isFinal) return;
      useDesignStore.getState().updatePatternTransform({ rotation });
      note();
    };
    // Reads the instances from the store at the moment of the capture, not from the last render,
    // so a change stored just before is included.
    const capture = () => ({
      instances: useDesignStore.getState().instancesBySide[activeSide],
      images,
      ...{ print, layout },
    });
    return {
      rotateBy90: () => {
        const { rotation } = useDesignStore.getState().patternTransform;
        // Goes to the next quarter turn and does not simply add 90: 30 becomes 90, and 90 becomes
        // 180. From -30 the floor is -1, which leads to 0.
        setRotation((Math.floor(rotation / 90) + 1) * 90, true);
      },
      setRotation,
      fitToArea: () => {
        const isDone = place(({ width, height }) => {
          // For a safe area of 300 by 200 and a picture of 1000 by 500 the ratios are 0.3 and 0.4.
          // With 0.3 it is drawn 300 by 150, and 25 remain free above and below.
          const scale = Math.min(safe.width / width, safe.height / height);
          return {
            translateX: safe.x + (safe.width - width * scale) / 2,
            translateY: safe.y + (safe.height - height * scale) / 2,
            ...{ scale, rotation: 0 },
          };
        });
        if (isDone) note();
      },
      applyPlacementPreset: (preset) => {
        if (!isUsablePreset(preset, config)) return;
        if (place((box) => presetPlace(preset, config, print, box))) note();
      },
      resetPosition: () => {
        const isDone = place(({ width, height }) =>
          calculateDefaultTransform(safe.x, safe.y, safe.width, safe.height, width, height),
        );
        if (!isDone) return;
        // The store is asked for toggles, which would switch on a flip that is off, so each is
        // called only if its flip is set. The history entry comes last, when place and flips are
        // both done.
        const { flipX, flipY, toggleFlipX, toggleFlipY } = useDesignStore.getState();
        if (flipX) toggleFlipX();
        if (flipY) toggleFlipY();
        note();
      },
      capturePatternArea: () => savePatternArea(capture()),
      capturePatternAreaImage: (maxLongEdge) => drawPatternArea({ ...capture(), maxLongEdge }),
      captureDraftThumbnail: () =>
        captureDraftThumbnail({ ...capture(), canvasWidth: size.width, photo }),
    };
  }, [live, activeSide, config, print, safe, layout, photo, size, images]);
}

type PatternProps = {
  live: SharedValue<LivePattern>;
  /**
   * `size` is the artwork's box in source pixels, not the size on the canvas.
   */
  pattern: { key: string; size: Size } | null;
  print: Rect;
};

function useSafety({
  live,
  pattern,
  print,
  safe,
  onSafetyStateChange,
}: PatternProps & { safe: Rect } & Pick<SceneProps, 'onSafetyStateChange'>): void {
  const key = pattern?.key;
  const size = pattern?.size;
  useAnimatedReaction(
    (): CanvasSafetyState => {
      const current = live.get();
      // Right after another picture is selected, `live` may still hold the former one. Measuring
      // that with the new size would report a wrong state for a moment.
      if (!size || current.key !== key) return 'safe';
      // The print area comes first because the graver state has to win when a picture leaves both
      // areas.
      if (leaves(current, size, print)) return 'print-exceeded';
      return leaves(current, size, safe) ? 'safety-exceeded' : 'safe';
    },
    (state, before) => {
      // The check runs on the UI thread with each movement, but the callback belongs to the script
      // thread and is scheduled only when the state changes. The first run has nothing to compare
      // with, so the initial state is reported too.
      if (state !== before) scheduleOnRN(onSafetyStateChange, state);
    },
    [live, key, size, print, safe, onSafetyStateChange],
  );
}

type InstanceLayerProps = {
  instance: DesignInstance;
  live: SharedValue<LivePattern>;
  /**
   * Takes a function of the current map, since several layers may report in the same pass and a
   * ready-made map would drop the others' entries.
   */
  onImagesChange: (change: (images: HeldImages) => HeldImages) => void;
};

function InstanceLayer({ instance, live, onImagesChange }: InstanceLayerProps) {
  const { id, imageUri, productArtwork } = instance;
  const image = useHeldPicture(imageUri);
  const layer = layerKey(instance);
  useEffect(() => {
    if (!image) return;
    // Copies the map because React compares state by reference: changing the old one in place
    // would not render the scene again.
    onImagesChange((images) => new Map(images).set(layer, image));
    // Removes the entry when the image is replaced or the layer goes, so the map lists only images
    // of mounted layers.
    return () =>
      onImagesChange((images) => new Map([...images].filter(([other]) => other !== layer)));
  }, [image, layer, onImagesChange]);
  const { originUri, sourceUri } = productArtwork;
  useEffect(() => {
    // The first attempt to learn its size may have failed.
    if (!image || imageUri !== sourceUri) return;
    // Measured from the source alone. Placements count in source pixels, so the size of a smaller
    // variant would shift and scale everything wrongly.
    const measured = { width: image.width(), height: image.height() };
    useDesignStore.getState().setArtworkBox(originUri, measured);
  }, [image, imageUri, sourceUri, originUri]);
  // One by one while the image is missing, which keeps the matrix free of a size of zero. Nothing
  // is drawn in that time.
  const picture = { width: image?.width() ?? 1, height: image?.height() ?? 1 };
  const box = productArtwork.box ?? picture;
  const { translateX, translateY, scale, rotation, flipX, flipY } = instance;
  // Reduced to the transform's fields, the part that `placeOf` needs from either this or `live`.
  const stored = { translateX, translateY, scale, rotation, flipX, flipY };
  // Fingers move the selected picture without drawing anything on the script thread.
  const matrix = useDerivedValue(() => {
    const current = live.get();
    return placedMatrix(placeOf(current.key === id ? current : stored, box), picture);
  });
  // Comes after the hooks, which have to run on each render. A picture still waiting for its place
  // stays hidden, so it is not seen jumping there.
  if (!image || isPendingDefaultTransform(instance)) return null;
  return (
    <Group matrix={matrix}>
      <Image fit="fill" image={image} sampling={SMOOTH} x={0} y={0} {...picture} />
    </Group>
  );
}

/** The frame of the selected picture, and that of the print area once it is left. */
function Outlines({ live, pattern, print }: PatternProps) {
  const key = pattern?.key;
  const size = pattern?.size ?? { width: 0, height: 0 };
  const exceeded = useDerivedValue(() => {
    const current = live.get();
    return current.key === key && leaves(current, size, print) ? 1 : 0;
  });
  // Follows `live` and not the store, so the frame keeps up with the fingers.
  const frame = useDerivedValue(() => placeOf(live.get(), size));
  const transform = useDerivedValue(() => {
    const { cx, cy, rotation } = frame.get();
    // Moves the origin to the picture's centre and then turns, in radians as Skia expects: 90
    // degrees become about 1.57.
    return [{ translateX: cx }, { translateY: cy }, { rotate: (rotation * Math.PI) / 180 }];
  });
  // Hides the frame while `live` belongs to another picture than the one rendered here.
  const shown = useDerivedValue(() => (live.get().key === key ? 1 : 0));
  const width = useDerivedValue(() => frame.get().width);
  const height = useDerivedValue(() => frame.get().height);
  // Half the size back from the centre: a frame 200 wide begins at -100, so it turns about its
  // middle and not about a corner.
  const x = useDerivedValue(() => -width.get() / 2);
  const y = useDerivedValue(() => -height.get() / 2);
  return (
    <>
      <Group opacity={exceeded}>
        <SkiaRect
          {...{ x: print.x, y: print.y, width: print.width, height: print.height }}
          {...OUTLINE}
          color="rgba(0, 0, 0, 0.85)"
        />
      </Group>
      {pattern && (
        <Group opacity={shown} transform={transform}>
          <SkiaRect {...{ x, y, width, height }} {...OUTLINE} color="rgba(0, 120, 255, 0.8)" />
        </Group>
      )}
    </>
  );
}

/** Lines that the picture lies on, for as long as it does. */
function SnapGuides({ area, guides }: { area: Rect; guides: SharedValue<Guides> }) {
  const { x, y, width, height } = area;
  // Lines of the x axis are upright, as they mark a horizontal position; those of the y axis lie
  // flat. They stay mounted all the time and only their opacity changes, so a guide can appear
  // during a drag without a React render.
  const lines = [
    { axis: 'x', guide: 'start', from: vec(x, y), to: vec(x, y + height) },
    { axis: 'x', guide: 'middle', from: vec(x + width / 2, y), to: vec(x + width / 2, y + height) },
    { axis: 'x', guide: 'end', from: vec(x + width, y), to: vec(x + width, y + height) },
    { axis: 'y', guide: 'start', from: vec(x, y), to: vec(x + width, y) },
    {
      axis: 'y',
      guide: 'middle',
      from: vec(x, y + height / 2),
      to: vec(x + width, y + height / 2),
    },
    { axis: 'y', guide: 'end', from: vec(x, y + height), to: vec(x + width, y + height) },
  ] as const;
  return lines.map((line) => <SnapGuide key={line.axis + line.guide} guides={guides} {...line} />);
}

type SnapGuideProps = {
  guides: SharedValue<Guides>;
  axis: 'x' | 'y';
  /**
   * Serves the lines of both axes, with the same names for start, middle and end.
   */
  guide: Guides['x'];
  from: ReturnType<typeof vec>;
  to: ReturnType<typeof vec>;
};

function SnapGuide({ guides, axis, guide, from, to }: SnapGuideProps) {
  // At most one guide per axis can match, as `guides` holds a single value for each.
  const opacity = useDerivedValue(() => (guides.get()[axis] === guide ? 1 : 0));
  return (
    <Group opacity={opacity}>
      <Line color="rgba(0, 120, 255, 0.6)" p1={from} p2={to} strokeWidth={1}>
        <DashPathEffect intervals={[4, 3]} />
      </Line>
    </Group>
  );
}
