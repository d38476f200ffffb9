import { useEffect, useRef } from 'react';

export const DOUBLE_TAP_MS = 300;

/**
 * The second tap of a double tap falls on the scrim of what the first one opened, and must not close
 * it again. The returned function tells whether that time is over. It begins with the first frame on
 * the screen: on a slow phone, rendering that takes longer than a double tap, which waits meanwhile.
 */
export function usePastDoubleTap(): () => boolean {
  const shownAt = useRef(Infinity);
  useEffect(() => {
    const frame = requestAnimationFrame(() => {
      shownAt.current = performance.now();
    });
    return () => cancelAnimationFrame(frame);
  }, []);
  return () => performance.now() - shownAt.current > DOUBLE_TAP_MS;
}
