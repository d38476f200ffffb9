import { useRef, useState } from 'react';

/**
 * The action, except that nothing happens while an earlier run of it has not ended: it then gives
 * undefined. Two presses can arrive before the first one has had any effect on the screen.
 */
export function useOneRun<Args extends unknown[], Result>(
  action: (...args: Args) => Result,
): (...args: Args) => Promise<Awaited<Result> | undefined> {
  const run = useOneRunEach((_id, ...args: Args) => action(...args));
  return (...args) => run('', ...args);
}

/** The same for a list: only the item that the first argument names waits for its earlier run. */
export function useOneRunEach<Args extends unknown[], Result>(
  action: (id: string, ...args: Args) => Result,
): (id: string, ...args: Args) => Promise<Awaited<Result> | undefined> {
  const running = useRef(new Set<string>());
  return (id, ...args) => runOnce(running.current, id, () => action(id, ...args));
}

/** By itself, because React Compiler leaves out every hook that has a `finally`. */
async function runOnce<Result>(
  running: Set<string>,
  id: string,
  run: () => Result,
): Promise<Awaited<Result> | undefined> {
  if (running.has(id)) return undefined;
  running.add(id);
  try {
    return await run();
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
