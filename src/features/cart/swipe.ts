export const DELETE_BTN_WIDTH = 72;
const FURTHEST = 1.5 * DELETE_BTN_WIDTH;
const VELOCITY_THRESHOLD = 500;

/** Where the row lies while a finger drags it: 0 closed, below 0 to the left. */
export function draggedOffset(start: number, translation: number): number {
  'worklet';
  return Math.min(0, Math.max(-FURTHEST, start + translation));
}

/** Where it comes to rest when the finger leaves. A quick flick to the left is enough to open it. */
export function restingOffset(offset: number, velocity: number): number {
  'worklet';
  const opens = offset < -DELETE_BTN_WIDTH / 2 || velocity < -VELOCITY_THRESHOLD;
  return opens ? -DELETE_BTN_WIDTH : 0;
}
