/** The card that turns about its upright axis. Angles are in degrees and may go on beyond a turn. */

const DRAG_FOR_HALF_TURN = 400;
/** In seconds: how far ahead the card looks for its rest. */
const GLIDE = 0.08;

/** `translation` is that of the finger, in dp. */
export function draggedRotation(start: number, translation: number): number {
  'worklet';
  return start + (translation * 180) / DRAG_FOR_HALF_TURN;
}

/** The side on which it comes to rest. `velocity` is that of the finger, in dp a second. */
export function restingRotation(rotation: number, velocity: number): number {
  'worklet';
  return 180 * Math.floor((rotation + velocity * GLIDE) / 180 + 0.5);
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
