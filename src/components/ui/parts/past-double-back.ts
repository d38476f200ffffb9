import { DOUBLE_TAP_MS } from '../past-double-tap';

let lastPress = -Infinity;

/**
 * The second tap of a double tap on "back" falls on the same arrow of the screen that comes up, and
 * would close that one too. Tells whether a press counts.
 */
export function isOwnBackPress(): boolean {
  const now = performance.now();
  const isOwn = now - lastPress > DOUBLE_TAP_MS;
  if (isOwn) lastPress = now;
  return isOwn;
}
