import type { PatternTransform } from '@/features/quick-design/design-instance';
import type { Rect } from '@/features/quick-design/geometry';

import type { View } from './live-pattern';
import { centreOf, cornersOf, distance, type Point, type Size } from './pattern-motion';

export const BADGE = 28;
/** Nearer to the middle of a control, a finger means the control and not the picture. */
export const CONTROL_REACH = 26;
/** However small a picture is: a finger covers more than it points at. */
const LEAST_ROOM = 40;
const LEAST_DISTANCE = Math.SQRT2 * BADGE;
/** What the editor's own buttons cover of the canvas, from below. */
const COVERED_BELOW = 60;

const around = ({ x, y }: Point, half: Point): Rect => {
  'worklet';
  return { x: x - half.x, y: y - half.y, width: 2 * half.x, height: 2 * half.y };
};

/** The point nearest to the wanted one that lies within an area and in nothing that is taken. */
function nearestFree(wanted: Point, within: Rect, taken: Rect[]): Point {
  'worklet';
  const [right, bottom] = [within.x + within.width, within.y + within.height];
  const isFree = ({ x, y }: Point) =>
    x >= within.x &&
    x <= right &&
    y >= within.y &&
    y <= bottom &&
    !taken.some(
      (each) => x > each.x && x < each.x + each.width && y > each.y && y < each.y + each.height,
    );
  const held = {
    x: Math.max(within.x, Math.min(right, wanted.x)),
    y: Math.max(within.y, Math.min(bottom, wanted.y)),
  };
  if (isFree(held)) return held;
  // The nearest one lies level with an edge of what is in the way.
  const across = [held.x, ...taken.flatMap(({ x, width }) => [x, x + width])];
  const down = [held.y, ...taken.flatMap(({ y, height }) => [y, y + height])];
  const away = ({ x, y }: Point) => Math.hypot(x - wanted.x, y - wanted.y);
  const free = across.flatMap((x) => down.map((y) => ({ x, y }))).filter(isFree);
  return free.sort((one, other) => away(one) - away(other))[0] ?? held;
}

type ControlPlaces = { remove: Point; turn: Point };

/**
 * The controls sit on the right corners of the picture, in points of the screen. Those of a small one
 * stand off, so that a finger in its middle moves it. All of them stay on the canvas.
 */
export function controlPlaces(
  pattern: PatternTransform,
  size: Size,
  { scale, x, y }: View,
  canvas: Size,
): ControlPlaces {
  'worklet';
  const toScreen = (point: Point) => ({ x: point.x * scale + x, y: point.y * scale + y });
  const centre = toScreen(centreOf(pattern, size));
  const corners = cornersOf(pattern, size).map(toScreen);
  const [, topRight = centre, bottomRight = centre] = corners;
  /** Half of the room that the middle half of the picture needs, with a finger beside it. */
  const roomFor = (half: number) => {
    'worklet';
    return Math.max(half / 2 + CONTROL_REACH, LEAST_ROOM);
  };
  const room = {
    x: roomFor(Math.max(...corners.map((corner) => corner.x - centre.x))),
    y: roomFor(Math.max(...corners.map((corner) => corner.y - centre.y))),
  };
  // On a flat picture, such as a line of text, one would hide the other.
  const apart = Math.max(0, LEAST_DISTANCE / distance(topRight, bottomRight) - 1) / 2;
  const outside = (own: Point, other: Point): Point => {
    const dx = own.x - centre.x + (own.x - other.x) * apart;
    const dy = own.y - centre.y + (own.y - other.y) * apart;
    const factor = Math.max(1, Math.min(room.x / Math.abs(dx), room.y / Math.abs(dy)));
    return { x: centre.x + dx * factor, y: centre.y + dy * factor };
  };

  const within = {
    x: CONTROL_REACH,
    y: CONTROL_REACH,
    width: canvas.width - 2 * CONTROL_REACH,
    height: canvas.height - 2 * CONTROL_REACH - COVERED_BELOW,
  };
  const middle = around(centre, room);
  const turn = nearestFree(outside(bottomRight, topRight), within, [middle]);
  const besideTurn = around(turn, { x: BADGE, y: BADGE });
  return {
    remove: nearestFree(outside(topRight, bottomRight), within, [middle, besideTurn]),
    turn,
  };
}
