import type { GuideGesture } from './guide-table';

const SWIPE_AMPLITUDE = 22;
const DRAG_RX = 18;
const DRAG_RY = 10;
const PRESS_DEPTH = 0.14;

/** A finger goes down quickly, comes up more slowly and then rests. */
function pressCurve(progress: number): number {
  'worklet';
  if (progress < 0.2) return progress / 0.2;
  return progress < 0.5 ? 1 - (progress - 0.2) / 0.3 : 0;
}

/** Where the fingertip is, and how large, at a point of its cycle from 0 to 1. */
export function dotTransform(gesture: GuideGesture, progress: number) {
  'worklet';
  const turn = 2 * Math.PI * progress;
  if (gesture === 'swipe') return { x: SWIPE_AMPLITUDE * Math.sin(turn), y: 0, scale: 1 };
  if (gesture === 'drag') {
    return { x: DRAG_RX * Math.cos(turn), y: DRAG_RY * Math.sin(turn), scale: 1 };
  }
  return { x: 0, y: 0, scale: 1 - PRESS_DEPTH * pressCurve(progress) };
}
