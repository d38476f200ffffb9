import { useCallback, useEffect, useState } from 'react';

/** Whole seconds down to 0. It follows the clock, because timers rest while the app is hidden. */
export function useCountdown(initialSeconds: () => number) {
  const [state, setState] = useState(() => begin(initialSeconds()));
  const { endsAt, seconds } = state;
  const isRunning = seconds > 0;
  useEffect(() => {
    if (!isRunning) return;
    const tick = () =>
      setState({ endsAt, seconds: Math.max(0, Math.round((endsAt - Date.now()) / 1000)) });
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [isRunning, endsAt]);
  const start = useCallback((from: number) => setState(begin(from)), []);
  return { seconds, start };
}

const begin = (seconds: number) => ({ endsAt: Date.now() + seconds * 1000, seconds });
