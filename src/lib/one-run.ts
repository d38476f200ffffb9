import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * The action, except that nothing happens while an earlier run of it has not ended. Two presses
 * can arrive before the first one has had any effect on the screen.
 */
export function useOneRun<Args extends unknown[]>(
  action: (...args: Args) => unknown,
): (...args: Args) => Promise<void> {
  const latest = useRef(action);
  useLayoutEffect(() => {
    latest.current = action;
  });
  const isRunning = useRef(false);
  return useCallback(async (...args) => {
    if (isRunning.current) return;
    isRunning.current = true;
    try {
      await latest.current(...args);
    } finally {
      isRunning.current = false;
    }
  }, []);
}

/** Waits for the promise, but not for ever and whatever becomes of it: for refetches after a write. */
export async function settleWithin(ms: number, promise: Promise<unknown>): Promise<void> {
  let stop = () => {};
  const timeIsUp = new Promise((resolve) => {
    const timer = setTimeout(resolve, ms);
    stop = () => clearTimeout(timer);
  });
  await Promise.race([promise.catch(() => {}), timeIsUp]);
  stop();
}
