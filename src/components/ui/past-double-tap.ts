import { useState } from 'react';

export const DOUBLE_TAP_MS = 300;

/**
 * The second tap of a double tap falls on the scrim of what the first one opened, and must not close
 * it again. The returned function tells whether that time is over.
 */
export function usePastDoubleTap(): () => boolean {
  const [shownAt] = useState(() => performance.now());
  return () => performance.now() - shownAt > DOUBLE_TAP_MS;
}
