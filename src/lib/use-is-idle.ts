import { startTransition, useEffect, useState } from 'react';

/** A shorter pause only lies between two pieces of work. */
const QUIET_MS = 30;
/** Whoever sees a screen may touch it at once, and then comes first. */
const HEAD_START_MS = 100;
/** However busy the app is, what waits for a quiet moment comes after this time. */
const LONGEST_WAIT_MS = 1000;

/** Turns true in the first quiet moment after mounting. For what nobody sees or needs at once. */
export function useIsIdle(): boolean {
  const [isIdle, setIsIdle] = useState(false);
  useEffect(() => {
    const latest = performance.now() + LONGEST_WAIT_MS;
    let request: number;
    const wait = () => {
      request = requestIdleCallback(check, { timeout: LONGEST_WAIT_MS });
    };
    const check = (deadline: IdleDeadline) => {
      if (deadline.timeRemaining() < QUIET_MS && performance.now() < latest) wait();
      else setTimeout(() => startTransition(() => setIsIdle(true)), HEAD_START_MS);
    };
    wait();
    return () => cancelIdleCallback(request);
  }, []);
  return isIdle;
}
