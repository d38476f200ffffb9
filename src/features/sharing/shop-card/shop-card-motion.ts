/** The card that turns about its upright axis. Angles are in degrees and may go on beyond a turn. */

const FLIP_DRAG_DISTANCE = 400;
/** In seconds: how far ahead the card looks for its rest. */
const FLIP_VELOCITY_PROJECTION = 0.08;

/** `translation` is that of the finger, in dp. */
export function draggedRotation(start: number, translation: number): number {
  'worklet';
  return start + (translation * 180) / FLIP_DRAG_DISTANCE;
}

/** The side on which it comes to rest. `velocity` is that of the finger, in dp a second. */
export function restingRotation(rotation: number, velocity: number): number {
  'worklet';
  return 180 * Math.floor((rotation + velocity * FLIP_VELOCITY_PROJECTION) / 180 + 0.5);
}

export function showsBack(restingAngle: number): boolean {
  'worklet';
  return Math.abs(restingAngle % 360) === 180;
}

const WIDEST = 360;

/** As large as a container of this width allows. */
export function resolveShopQrCardCanvasGeometry(containerWidth: number) {
  const width = Math.min(0.78 * Math.max(0, containerWidth), WIDEST);
  return { width, height: 1.28 * width };
}
