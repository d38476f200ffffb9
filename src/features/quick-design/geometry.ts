import { mapKept } from '@/lib/map-kept';

import type { PictureSize } from './artwork';
import {
  type CanvasLayout,
  DEFAULT_PATTERN_TRANSFORM,
  type DesignInstance,
  type PatternTransform,
} from './design-instance';
import { pictureInBox, toBox } from './picture-place';
import type { CanvasConfig, PrintAreaConfig } from './templates/schema';
import { type Side } from './sides';

export type Rect = { x: number; y: number; width: number; height: number };
/** A print area in units of the canvas, with its outline. */
export type PrintAreaRect = Rect & { coords: [number, number][] };

/** Where a picture lies in its print area: fractions of its size, and of its width for the scale. */
export type NormalizedTransform = {
  relX: number;
  relY: number;
  relScale: number;
  rotation: number;
};

/** Print within the middle of the area stays clear of seams. */
export const PRINT_SAFE_AREA_SCALE = 0.9;

/** How much of the room a new picture takes up. */
const DEFAULT_FILL = 0.8;

/** A colour may have its own area on some sides. */
export function getPrintAreaConfig(
  { defaultPrintAreas, overrides }: CanvasConfig,
  side: Side,
  colorIdentifier: string | null,
): PrintAreaConfig | null {
  const own =
    colorIdentifier && overrides && Object.hasOwn(overrides, colorIdentifier)
      ? overrides[colorIdentifier]?.[side]
      : null;
  return own ?? defaultPrintAreas[side] ?? null;
}

export function scalePrintArea(
  config: PrintAreaConfig,
  scaleRatio: number,
  offsetX: number,
  offsetY: number,
): PrintAreaRect {
  return {
    x: config.printAreaOriginalX * scaleRatio + offsetX,
    y: config.printAreaOriginalY * scaleRatio + offsetY,
    width: config.printAreaOriginalWidth * scaleRatio,
    height: config.printAreaOriginalHeight * scaleRatio,
    coords: config.printAreaOriginalCoords.map(([x, y]) => [
      x * scaleRatio + offsetX,
      y * scaleRatio + offsetY,
    ]),
  };
}

export function safeArea({ x, y, width, height }: Rect): Rect {
  const margin = (1 - PRINT_SAFE_AREA_SCALE) / 2;
  return {
    x: x + width * margin,
    y: y + height * margin,
    width: width - 2 * width * margin,
    height: height - 2 * height * margin,
  };
}

export const normalizeTransform = (
  { translateX, translateY, scale, rotation }: PatternTransform,
  { x, y, width, height }: Rect,
): NormalizedTransform => ({
  relX: (translateX - x) / width,
  relY: (translateY - y) / height,
  relScale: scale / width,
  rotation,
});

export const denormalizeTransform = (
  { relX, relY, relScale, rotation }: NormalizedTransform,
  { x, y, width, height }: Rect,
): PatternTransform => ({
  translateX: relX * width + x,
  translateY: relY * height + y,
  scale: relScale * width,
  rotation,
});

/** Whole, centred across the box and against its top. */
export function calculateDefaultTransform(
  x: number,
  y: number,
  width: number,
  height: number,
  imageWidth: number,
  imageHeight: number,
): PatternTransform {
  const scale = Math.min(width / imageWidth, height / imageHeight) * DEFAULT_FILL;
  return {
    translateX: x + (width - imageWidth * scale) / 2,
    translateY: y,
    scale,
    rotation: 0,
  };
}

export function calculateServerDefaultTransform(
  config: PrintAreaConfig,
  { scaleRatio, offsetX, offsetY }: CanvasLayout,
  image: PictureSize,
): PatternTransform {
  const area = safeArea(scalePrintArea(config, scaleRatio, offsetX, offsetY));
  return calculateDefaultTransform(
    area.x,
    area.y,
    area.width,
    area.height,
    image.width,
    image.height,
  );
}

/** A picture that has not been placed yet stands exactly where new ones begin. */
export const isPendingDefaultTransform = (transform: PatternTransform): boolean =>
  (Object.keys(DEFAULT_PATTERN_TRANSFORM) as (keyof PatternTransform)[]).every(
    (key) => transform[key] === DEFAULT_PATTERN_TRANSFORM[key],
  );

/**
 * Places the pictures that wait for it and whose size is known. Without any the list stays the same
 * object, so callers can tell whether there is something to store.
 */
export function resolvePendingDefaultTransforms(
  instances: DesignInstance[],
  config: PrintAreaConfig,
  layout: CanvasLayout,
  leaveAlone: ReadonlySet<string> = new Set(),
): DesignInstance[] {
  return mapKept(instances, (instance) => {
    const picture = pictureInBox(instance.productArtwork);
    if (leaveAlone.has(instance.id) || !isPendingDefaultTransform(instance)) return instance;
    if (!picture || !(picture.size.width > 0 && picture.size.height > 0)) return instance;
    const place = calculateServerDefaultTransform(config, layout, picture.size);
    return { ...instance, ...toBox(place, picture) };
  });
}

/** Whether a point lies on a picture, its edges included. */
export function hitTestInstanceRect(
  x: number,
  y: number,
  { translateX, translateY, scale, rotation }: PatternTransform,
  imageWidth: number,
  imageHeight: number,
): boolean {
  const halfWidth = (imageWidth * scale) / 2;
  const halfHeight = (imageHeight * scale) / 2;
  if (!(halfWidth > 0 && halfHeight > 0)) return false;
  // The picture stays upright, and the point turns the other way round.
  const angle = (-rotation * Math.PI) / 180;
  const dx = x - translateX - halfWidth;
  const dy = y - translateY - halfHeight;
  return (
    Math.abs(dx * Math.cos(angle) - dy * Math.sin(angle)) <= halfWidth &&
    Math.abs(dx * Math.sin(angle) + dy * Math.cos(angle)) <= halfHeight
  );
}

/** The same place on a photo that lies on the canvas in another way. */
export function moveToLayout(
  transform: PatternTransform,
  from: CanvasLayout,
  to: CanvasLayout,
): PatternTransform {
  // A picture that waits for its first place has none to keep.
  if (isPendingDefaultTransform(transform)) return transform;
  const factor = to.scaleRatio / from.scaleRatio;
  return {
    translateX: (transform.translateX - from.offsetX) * factor + to.offsetX,
    translateY: (transform.translateY - from.offsetY) * factor + to.offsetY,
    scale: transform.scale * factor,
    rotation: transform.rotation,
  };
}
