import { startTransition, useEffect, useState } from 'react';

/** A shorter pause only lies between two pieces of work. */
const QUIET_MS = 30;
/** However busy the app is, what waits for a quiet moment comes after this time. */
const LONGEST_WAIT_MS = 1000;

/** Turns true in the first quiet moment after mounting. For what nobody sees or needs at once. */
export function useIsIdle(): boolean {
  const [isIdle, setIsIdle] = useState(false);
  useEffect(() => {
    const latest = performance.now() + LONGEST_WAIT_MS;
    let request: number;
    const wait = () => {
      request = requestIdleCallback(check, { timeout: latest - performance.now() });
    };
    const check = (deadline: IdleDeadline) => {
      if (!deadline.didTimeout && deadline.timeRemaining() < QUIET_MS) wait();
      // The moment itself is shared by all who wait for it, and too short for drawing.
      else setTimeout(() => startTransition(() => setIsIdle(true)));
    };
    wait();
    return () => cancelIdleCallback(request);
  }, []);
  return isIdle;
}
