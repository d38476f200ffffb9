import { type RefObject, useRef, useState } from 'react';

/**
 * The action, except that nothing happens while an earlier run of it has not ended. Two presses
 * can arrive before the first one has had any effect on the screen.
 */
export function useOneRun<Args extends unknown[]>(
  action: (...args: Args) => unknown,
): (...args: Args) => Promise<void> {
  const isRunning = useRef(false);
  return (...args) => runAlone(isRunning, () => action(...args));
}

/** The same, with whether a run is under way, for its button to show. */
export function useBusyRun<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const [isBusy, setIsBusy] = useState(false);
  const run = useOneRun(async (...args: Args) => {
    setIsBusy(true);
    try {
      await action(...args);
    } finally {
      setIsBusy(false);
    }
  });
  return [run, isBusy] as const;
}

async function runAlone(isRunning: RefObject<boolean>, run: () => unknown): Promise<void> {
  if (isRunning.current) return;
  isRunning.current = true;
  try {
    await run();
  } finally {
    isRunning.current = false;
  }
}
