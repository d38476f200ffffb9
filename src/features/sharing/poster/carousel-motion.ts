/** A row of cards of which one is in the middle. Lengths are in dp; `step` leads to the next card. */

/** How far the row follows a finger that pulls it beyond its ends. */
const RESISTANCE = 0.3;
/** In dp a second. */
const SWIPE_VELOCITY_THRESHOLD = 300;

/** `translation` is that of the finger; to the left, later cards come. */
export function draggedOffset(start: number, translation: number, end: number): number {
  'worklet';
  const wanted = start - translation;
  if (wanted < 0) return RESISTANCE * wanted;
  return wanted > end ? end + RESISTANCE * (wanted - end) : wanted;
}

/** The card on which the row comes to rest. `velocity` is that of the finger. */
export function restingCard(
  offset: number,
  velocity: number,
  step: number,
  cardCount: number,
): number {
  'worklet';
  const nearest = Math.round(offset / step);
  const isFlick = Math.abs(velocity) > SWIPE_VELOCITY_THRESHOLD;
  const wanted = isFlick ? nearest - Math.sign(velocity) : nearest;
  return Math.min(Math.max(wanted, 0), cardCount - 1);
}

/** From one value in the middle to another for cards that are one step or more away. */
export function fromMiddle(distance: number, middle: number, side: number): number {
  'worklet';
  return middle + (side - middle) * Math.min(Math.abs(distance), 1);
}
