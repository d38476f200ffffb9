import { hasRestedSince, steadyNow } from './steady-clock';

/** What the promise brings, or "late" if it takes longer. It goes on all the same. */
export async function resultWithin<Result>(
  ms: number,
  promise: Promise<Result>,
): Promise<Result | 'late'> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeIsUp = new Promise<'late'>((resolve) => {
    timer = setTimeout(resolve, ms, 'late');
  });
  try {
    return await Promise.race([promise, timeIsUp]);
  } finally {
    clearTimeout(timer);
  }
}

/** What the promise brings. It fails if that takes longer. */
export async function answerWithin<Result>(ms: number, promise: Promise<Result>): Promise<Result> {
  const result = await resultWithin(ms, promise);
  if (result === 'late') throw new Error('No answer in time');
  return result;
}

/** Waits for the promise, but not for ever and whatever becomes of it: for refetches after a write. */
export async function settleWithin(ms: number, promise: Promise<unknown>): Promise<void> {
  await resultWithin(
    ms,
    promise.catch(() => {}),
  );
}

/**
 * Acts when the time is over, unless the returned function is called before. If the app rests
 * meanwhile, so does what is waited for, and its time begins anew.
 */
export function actAfter(ms: number, act: () => unknown): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const start = () => {
    const startedAt = steadyNow();
    timer = setTimeout(() => (hasRestedSince(startedAt, ms) ? start() : act()), ms);
  };
  start();
  return () => clearTimeout(timer);
}
