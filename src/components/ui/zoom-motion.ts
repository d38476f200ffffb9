/** How a picture is drawn: enlarged about the middle of its page, then moved. */
export type Zoom = { scale: number; x: number; y: number };

/** From the middle of the page. */
export type Point = { x: number; y: number };

export const UNZOOMED: Zoom = { scale: 1, x: 0, y: 0 };

const LARGEST = 5;
const DOUBLE_TAP_SCALE = 2.5;
/** A pinch that ends below this was not meant as a zoom. */
const SNAPS_BACK_BELOW = 1.1;

/** What lay between the fingers stays between them, also when they move on together. */
export function pinch(start: Zoom, factor: number, from: Point, to: Point, largest?: number): Zoom {
  'worklet';
  const scale = Math.min(Math.max(start.scale * factor, 1), largest ?? LARGEST);
  const growth = scale / start.scale;
  return {
    scale,
    x: to.x + (start.x - from.x) * growth,
    y: to.y + (start.y - from.y) * growth,
  };
}

export function afterPinch(zoom: Zoom): Zoom {
  'worklet';
  return zoom.scale < SNAPS_BACK_BELOW ? UNZOOMED : zoom;
}

export function afterDoubleTap(zoom: Zoom, at: Point): Zoom {
  'worklet';
  if (zoom.scale > 1) return UNZOOMED;
  const shift = 1 - DOUBLE_TAP_SCALE;
  return { scale: DOUBLE_TAP_SCALE, x: at.x * shift, y: at.y * shift };
}
