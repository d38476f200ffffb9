import type { Point } from '@/components/ui/zoom-motion';

import {
  type ArtworkSnapBounds,
  getArtworkSnapBounds,
  type Size,
  snapArtworkPosition,
  snapArtworkRotation,
} from './snapping';

/*
 * How a finger moves a layer. All of it runs on both threads, so nothing here may need a module that
 * the animation thread does not have.
 */

export const SMALLEST_SCALE = 0.15;
export const LARGEST_SCALE = 4;

/** Where a layer is drawn: its middle from that of the canvas, in points of the canvas. */
export type LayerPlace = { x: number; y: number; scale: number; rotation: number };

export const clampScale = (scale: number): number => {
  'worklet';
  return Math.min(Math.max(scale, SMALLEST_SCALE), LARGEST_SCALE);
};

/** From the middle of the layer to one of its corners; (1, 1) is the lower right one. */
export function cornerOf(frame: Size, { scale, rotation }: LayerPlace, signs: Point): Point {
  'worklet';
  const angle = (rotation * Math.PI) / 180;
  const [x, y] = [(signs.x * frame.width * scale) / 2, (signs.y * frame.height * scale) / 2];
  return {
    x: x * Math.cos(angle) - y * Math.sin(angle),
    y: x * Math.sin(angle) + y * Math.cos(angle),
  };
}

type Canvas = Size & { targets: ArtworkSnapBounds[]; zoom: number };

/** One finger on the layer. `by` is how far it went on the screen. */
export function moveLayer(start: LayerPlace, by: Point, frame: Size, canvas: Canvas) {
  'worklet';
  const { width, height, targets, zoom } = canvas;
  const bounds = getArtworkSnapBounds({
    ...frame,
    centerX: width / 2 + start.x + by.x / zoom,
    centerY: height / 2 + start.y + by.y / zoom,
    scale: start.scale,
    rotation: start.rotation,
  });
  const snapped = snapArtworkPosition({
    bounds,
    canvasWidth: width,
    canvasHeight: height,
    targets,
    viewportScale: zoom,
  });
  const { centerX, centerY, vertical, horizontal } = snapped;
  return {
    place: { ...start, x: centerX - width / 2, y: centerY - height / 2 },
    guides: { vertical, horizontal },
  };
}

/** Where a finger took hold of the corner, and the middle of the layer, both on the screen. */
export type CornerGrip = { start: LayerPlace; anchor: Point; distance: number; angle: number };

export function gripCorner(
  start: LayerPlace,
  finger: Point,
  frame: Size,
  zoom: number,
): CornerGrip {
  'worklet';
  const corner = cornerOf(frame, start, { x: 1, y: 1 });
  const [x, y] = [corner.x * zoom, corner.y * zoom];
  return {
    start,
    anchor: { x: finger.x - x, y: finger.y - y },
    distance: Math.max(1, Math.hypot(x, y)),
    angle: Math.atan2(y, x),
  };
}

/** One finger on the corner turns and scales the layer about its middle. */
export function pullCorner({ start, anchor, distance, angle }: CornerGrip, finger: Point) {
  'worklet';
  const [x, y] = [finger.x - anchor.x, finger.y - anchor.y];
  const scale = clampScale((start.scale * Math.max(1, Math.hypot(x, y))) / distance);
  const turned = start.rotation + ((Math.atan2(y, x) - angle) * 180) / Math.PI;
  if (!Number.isFinite(scale) || !Number.isFinite(turned)) return { place: start, snapped: false };
  const { rotation, snapped } = snapArtworkRotation(turned);
  return { place: { ...start, scale, rotation }, snapped };
}
