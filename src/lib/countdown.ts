import { useEffect, useState } from 'react';

import { steadyNow } from './steady-clock';

/** Whole seconds down to 0. It follows a clock, because timers rest while the app is hidden. */
export function useCountdown(initialSeconds: () => number) {
  const [state, setState] = useState(() => begin(initialSeconds()));
  const { endsAt, seconds } = state;
  const isRunning = seconds > 0;
  useEffect(() => {
    if (!isRunning) return;
    const tick = () =>
      setState({ endsAt, seconds: Math.max(0, Math.round((endsAt - steadyNow()) / 1000)) });
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [isRunning, endsAt]);
  const start = (from: number) => setState(begin(from));
  return { seconds, start };
}

const begin = (seconds: number) => ({ endsAt: steadyNow() + seconds * 1000, seconds });

/**
 * Whole seconds until a point in time, such as the end of a sale; 0 without one and once it has
 * passed. Where the server's clock is known, the caller has already taken off the difference.
 */
export function useSecondsUntil(time: number | null | undefined): number {
  const [known, setKnown] = useState(time);
  const { seconds, start } = useCountdown(() => secondsUntil(time));
  if (time !== known) {
    setKnown(time);
    start(secondsUntil(time));
  }
  return seconds;
}

const secondsUntil = (time: number | null | undefined) =>
  time ? Math.max(0, Math.ceil((time - Date.now()) / 1000)) : 0;
