import { MOCKUP_DESIGN_WIDTH } from '../constants';

/** Lengths of the design, in proportion to the width that there really is. */
export function createMockupCanvasScale(containerWidth: number) {
  const isWidth = Number.isFinite(containerWidth) && containerWidth > 0;
  const width = isWidth ? containerWidth : MOCKUP_DESIGN_WIDTH;
  const factor = width / MOCKUP_DESIGN_WIDTH;
  return {
    containerWidth: width,
    referenceWidth: MOCKUP_DESIGN_WIDTH,
    factor,
    toCanvas: (length: number) => length * factor,
  };
}

const STEP_DISTANCE = 44;
const FLICK_SPEED = 520;

/** How many photographs a swipe goes on. Distance and speed are negative to the left. */
export function swipeStep(travelX: number, velocityX: number): -1 | 0 | 1 {
  'worklet';
  if (travelX < -STEP_DISTANCE || velocityX < -FLICK_SPEED) return 1;
  return travelX > STEP_DISTANCE || velocityX > FLICK_SPEED ? -1 : 0;
}
