import { useRef, useState } from 'react';

/**
 * The action, except that nothing happens while an earlier run of it has not ended. Two presses
 * can arrive before the first one has had any effect on the screen.
 */
export function useOneRun<Args extends unknown[]>(
  action: (...args: Args) => unknown,
): (...args: Args) => Promise<void> {
  const run = useOneRunEach((_id, ...args: Args) => action(...args));
  return (...args) => run('', ...args);
}

/** The same for a list: only the item that the first argument names waits for its earlier run. */
export function useOneRunEach<Args extends unknown[]>(
  action: (id: string, ...args: Args) => unknown,
): (id: string, ...args: Args) => Promise<void> {
  const running = useRef(new Set<string>());
  return (id, ...args) => runOnce(running.current, id, () => action(id, ...args));
}

/** By itself, because React Compiler leaves out every hook that has a `finally`. */
async function runOnce(running: Set<string>, id: string, run: () => unknown): Promise<void> {
  if (running.has(id)) return;
  running.add(id);
  try {
    await run();
  } finally {
    running.delete(id);
  }
}

/** The same, with whether a run is under way, for its button to show. */
export function useBusyRun<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const [isBusy, setIsBusy] = useState(false);
  const run = useOneRun((...args: Args) => {
    setIsBusy(true);
    return action(...args).finally(() => setIsBusy(false));
  });
  return [run, isBusy] as const;
}
