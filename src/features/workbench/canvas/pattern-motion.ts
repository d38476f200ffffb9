import type { PatternTransform } from '@/features/quick-design/design-instance';
import type { Rect } from '@/features/quick-design/geometry';

/*
 * How fingers move a picture. All of it runs on both threads, so nothing here may need a module that
 * the animation thread does not have.
 */

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
/** Which line of the area the picture lies on. */
type Guide = 'start' | 'middle' | 'end' | null;
export type Guides = { x: Guide; y: Guide };
export type Snapped = { transform: PatternTransform; guides: Guides };

export const NO_GUIDES: Guides = { x: null, y: null };

const SNAP_THRESHOLD = 5;
const ROT_DETENTS = [-180, -135, -90, -45, 0, 45, 90, 135, 180];
const ROT_SNAP_DEG = 5;
const SCALE_SNAP_RATIO = 0.04;
const MIN_PATTERN_SIDE = 24;
/** A picture may begin as small as this share of the area, and must be able to stay so. */
const SMALLEST_FILL = 0.8;

export function distance(from: Point, to: Point): number {
  'worklet';
  return Math.max(1, Math.hypot(to.x - from.x, to.y - from.y));
}

export function angleOf(from: Point, to: Point): number {
  'worklet';
  return (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
}

export function middleOf(one: Point, other: Point): Point {
  'worklet';
  return { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
}

export function centreOf({ translateX, translateY, scale }: PatternTransform, size: Size): Point {
  'worklet';
  return { x: translateX + (size.width * scale) / 2, y: translateY + (size.height * scale) / 2 };
}

function around(centre: Point, scale: number, rotation: number, size: Size): PatternTransform {
  'worklet';
  return {
    translateX: centre.x - (size.width * scale) / 2,
    translateY: centre.y - (size.height * scale) / 2,
    scale,
    rotation,
  };
}

/** From the top left clockwise, turned with the picture. */
export function cornersOf(transform: PatternTransform, size: Size): Point[] {
  'worklet';
  const centre = centreOf(transform, size);
  const angle = (transform.rotation * Math.PI) / 180;
  const [x, y] = [(size.width * transform.scale) / 2, (size.height * transform.scale) / 2];
  return [
    [-x, -y],
    [x, -y],
    [x, y],
    [-x, y],
  ].map(([dx = 0, dy = 0]) => ({
    x: centre.x + dx * Math.cos(angle) - dy * Math.sin(angle),
    y: centre.y + dx * Math.sin(angle) + dy * Math.cos(angle),
  }));
}

/** The scale at which a picture just fits into the area; 0 without one. */
function fitScale(size: Size, area: Rect | null): number {
  'worklet';
  if (!area || !(size.width > 0 && size.height > 0)) return 0;
  return Math.min(area.width / size.width, area.height / size.height);
}

/** Small enough for a finger, unless the picture was smaller before. */
export function leastScale(size: Size, area: Rect | null, startScale: number): number {
  'worklet';
  const shorter = Math.min(size.width, size.height);
  if (!(shorter > 0)) return 0;
  const fit = fitScale(size, area);
  const byFinger = MIN_PATTERN_SIDE / shorter;
  return Math.min(byFinger, startScale, fit > 0 ? fit * SMALLEST_FILL : byFinger);
}

/** Within (−180, 180]. */
export function wrapDegrees(degrees: number): number {
  'worklet';
  const rest = degrees % 360;
  const wrapped = rest > 180 ? rest - 360 : rest <= -180 ? rest + 360 : rest;
  return wrapped === 0 ? 0 : wrapped;
}

export function snapRotation(degrees: number): number {
  'worklet';
  const turned = wrapDegrees(degrees);
  for (const detent of ROT_DETENTS) if (Math.abs(turned - detent) <= ROT_SNAP_DEG) return detent;
  return turned;
}

function snapAxis(
  start: number,
  length: number,
  areaStart: number,
  areaLength: number,
  isUpright: boolean,
): { start: number; guide: Guide } {
  'worklet';
  const middle = areaStart + areaLength / 2 - length / 2;
  const end = areaStart + areaLength - length;
  if (Math.abs(start - middle) < SNAP_THRESHOLD) return { start: middle, guide: 'middle' };
  if (isUpright && Math.abs(start - areaStart) < SNAP_THRESHOLD) {
    return { start: areaStart, guide: 'start' };
  }
  if (isUpright && Math.abs(start - end) < SNAP_THRESHOLD) return { start: end, guide: 'end' };
  return { start, guide: null };
}

/** Snaps a picture that is nearly there to the middle or an edge of the area. */
export function snapPosition(transform: PatternTransform, size: Size, area: Rect | null): Snapped {
  'worklet';
  if (!area) return { transform, guides: NO_GUIDES };
  const isUpright = transform.rotation === 0;
  const [width, height] = [size.width * transform.scale, size.height * transform.scale];
  const x = snapAxis(transform.translateX, width, area.x, area.width, isUpright);
  const y = snapAxis(transform.translateY, height, area.y, area.height, isUpright);
  return {
    transform: { ...transform, translateX: x.start, translateY: y.start },
    guides: { x: x.guide, y: y.guide },
  };
}

/** One finger on the picture. */
export function move(start: PatternTransform, by: Point, size: Size, area: Rect | null): Snapped {
  'worklet';
  const moved = {
    ...start,
    translateX: start.translateX + by.x,
    translateY: start.translateY + by.y,
  };
  return snapPosition(moved, size, area);
}

/** One finger on the corner turns and scales the picture about its middle. */
export function pullCorner(
  start: PatternTransform,
  from: Point,
  to: Point,
  size: Size,
  area: Rect | null,
): PatternTransform {
  'worklet';
  const centre = centreOf(start, size);
  const fit = fitScale(size, area);
  const pulled = (start.scale * distance(centre, to)) / distance(centre, from);
  const scale = Math.max(leastScale(size, area, start.scale), pulled);
  const isNearFit = fit > 0 && Math.abs(scale - fit) <= fit * SCALE_SNAP_RATIO;
  const rotation = snapRotation(start.rotation + angleOf(centre, to) - angleOf(centre, from));
  return around(centre, isNearFit ? fit : scale, rotation, size);
}

export type TwoFingers = [Point, Point];
/** Where two fingers took hold. The rotation is the one before it was snapped. */
export type Grip = { transform: PatternTransform; rawRotation: number; fingers: TwoFingers };

/** Two fingers turn, scale and move at once. */
export function pinchPattern(
  { transform: start, rawRotation: startRotation, fingers: [one, other] }: Grip,
  [nowOne, nowOther]: TwoFingers,
  size: Size,
  area: Rect | null,
): Snapped & { rawRotation: number } {
  'worklet';
  const pinched = (start.scale * distance(nowOne, nowOther)) / distance(one, other);
  const scale = Math.max(leastScale(size, area, start.scale), pinched);
  const rawRotation = startRotation + angleOf(nowOne, nowOther) - angleOf(one, other);
  const [from, to] = [middleOf(one, other), middleOf(nowOne, nowOther)];
  const centre = centreOf(start, size);
  const moved = { x: centre.x + to.x - from.x, y: centre.y + to.y - from.y };
  const snapped = snapPosition(around(moved, scale, snapRotation(rawRotation), size), size, area);
  return { ...snapped, rawRotation };
}

/** How far a picture reaches beyond a rectangle, whatever way it is turned. */
export function leaves(transform: PatternTransform, size: Size, area: Rect): boolean {
  'worklet';
  const tolerance = 0.5;
  return cornersOf(transform, size).some(
    ({ x, y }) =>
      x < area.x - tolerance ||
      y < area.y - tolerance ||
      x > area.x + area.width + tolerance ||
      y > area.y + area.height + tolerance,
  );
}
