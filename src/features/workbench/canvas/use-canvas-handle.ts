import type { SkImage } from '@shopify/react-native-skia';
import { type Ref, useImperativeHandle } from 'react';
import type { SharedValue } from 'react-native-reanimated';

import type { CanvasLayout, PatternTransform } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import { calculateDefaultTransform, type Rect } from '@/features/quick-design/geometry';
import { pictureInBox, toBox } from '@/features/quick-design/picture-place';
import type { Side } from '@/features/quick-design/sides';
import type { PlacementPreset, PrintAreaConfig } from '@/features/quick-design/templates/schema';

import {
  captureDraftThumbnail,
  drawPatternArea,
  type HeldImages,
  savePatternArea,
} from './captures';
import type { LivePattern } from './live-pattern';
import { type Size, wrapDegrees } from './pattern-motion';
import { isUsablePreset, placeByPreset } from './placement-presets';

export type DesignCanvasHandle = {
  rotateBy90: () => void;
  /** Only the canvas shows it, unless it is final. */
  setRotation: (degrees: number, isFinal: boolean) => void;
  fitToArea: () => void;
  applyPlacementPreset: (preset: PlacementPreset) => void;
  resetPosition: () => void;
  /** The design of the side shown, cut to its print area: as a file, or an image to release. */
  capturePatternArea: () => string | null;
  capturePatternAreaImage: (maxLongEdge?: number) => SkImage | null;
  captureDraftThumbnail: () => string | null;
};

type HandleParts = {
  activeSide: Side;
  config: PrintAreaConfig;
  live: SharedValue<LivePattern>;
  /** The whole print area, and what is clear of its edges, in units of the canvas. */
  print: Rect;
  safe: Rect;
  layout: CanvasLayout;
  photo: { image: SkImage; place: Rect };
  size: Size;
  images: HeldImages;
  /** A turn by button or ruler counts like one by hand. */
  onTurned: () => void;
};

/** What buttons beside the canvas do to the selected picture. */
export function useCanvasHandle(
  ref: Ref<DesignCanvasHandle> | undefined,
  parts: HandleParts,
): void {
  const { live, activeSide, config, print, safe, layout, photo, size, images, onTurned } = parts;
  useImperativeHandle(ref, () => {
    const place = (choose: (picture: Size) => PatternTransform) => {
      const { instancesBySide, selectedInstanceId, updatePatternTransform } =
        useDesignStore.getState();
      const selected = instancesBySide[activeSide].find(({ id }) => id === selectedInstanceId);
      const picture = pictureInBox(selected?.productArtwork);
      if (!picture) return false;
      updatePatternTransform(toBox(choose(picture.size), picture));
      return true;
    };
    const note = () => useDesignStore.getState().pushHistory();
    const setRotation = (degrees: number, isFinal: boolean) => {
      const rotation = wrapDegrees(degrees);
      live.set({ ...live.get(), rotation });
      if (!isFinal) return;
      const { patternTransform, updatePatternTransform } = useDesignStore.getState();
      updatePatternTransform({ rotation });
      note();
      if (rotation !== patternTransform.rotation) onTurned();
    };
    const capture = () => ({
      instances: useDesignStore.getState().instancesBySide[activeSide],
      images,
      print,
      layout,
    });
    return {
      rotateBy90: () => {
        const { rotation } = useDesignStore.getState().patternTransform;
        setRotation((Math.floor(rotation / 90) + 1) * 90, true);
      },
      setRotation,
      fitToArea: () => {
        const isDone = place(({ width, height }) => {
          const scale = Math.min(safe.width / width, safe.height / height);
          return {
            translateX: safe.x + (safe.width - width * scale) / 2,
            translateY: safe.y + (safe.height - height * scale) / 2,
            scale,
            rotation: 0,
          };
        });
        if (isDone) note();
      },
      applyPlacementPreset: (preset) => {
        if (!isUsablePreset(preset, config)) return;
        if (place((picture) => placeByPreset(preset, config, print, picture))) note();
      },
      resetPosition: () => {
        const isDone = place(({ width, height }) =>
          calculateDefaultTransform(safe.x, safe.y, safe.width, safe.height, width, height),
        );
        if (!isDone) return;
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
  }, [live, activeSide, config, print, safe, layout, photo, size, images, onTurned]);
}
