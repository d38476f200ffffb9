import { type RefObject, useRef } from 'react';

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

async function runAlone(isRunning: RefObject<boolean>, run: () => unknown): Promise<void> {
  if (isRunning.current) return;
  isRunning.current = true;
  try {
    await run();
  } finally {
    isRunning.current = false;
  }
}
