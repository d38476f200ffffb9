/**
 * An operation that need not be repeated once it has succeeded. Callers at the same time share one
 * attempt; after a failure, the next call tries again.
 */
export function untilSuccess(attempt: () => Promise<boolean>) {
  let hasSucceeded = false;
  let running: Promise<boolean> | null = null;
  const start = async () => {
    try {
      hasSucceeded = await attempt();
      return hasSucceeded;
    } finally {
      running = null;
    }
  };
  return {
    run: (): Promise<boolean> => (hasSucceeded ? Promise.resolve(true) : (running ??= start())),
    hasSucceeded: () => hasSucceeded,
    /** Waits for an attempt that is under way. */
    settle: async () => void (await running),
  };
}
