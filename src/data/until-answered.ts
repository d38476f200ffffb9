import { useEffect, useRef } from 'react';

import { readApiFailure } from '@/lib/api-errors';
import { isRefusal } from '@/lib/idempotent-request';

type AnyQuery = {
  data: unknown;
  error: unknown;
  errorUpdateCount: number;
  refetch: () => unknown;
};

const TRY_AGAIN_MS = 5000;
const LONGEST_PAUSE_MS = 30_000;
/** A timer that is set to more fires at once. */
const LONGEST_TIMER_MS = 2 ** 31 - 1;

/** How long to wait after a failure: as long as the server says, if that is more. */
export function pauseAfter(error: unknown, pauseMs: number): number {
  const { retryAfterSeconds } = readApiFailure(error);
  return Math.min(Math.max(pauseMs, (retryAfterSeconds ?? 0) * 1000), LONGEST_TIMER_MS);
}

/**
 * For what a screen shows no failure of: it is asked for again until there is an answer or a
 * refusal, at growing intervals. Otherwise only leaving the screen would help.
 */
export function useUntilAnswered<Query extends AnyQuery>(query: Query): Query {
  const { data, error, errorUpdateCount, refetch } = query;
  const isDue = data === undefined && error !== null && !isRefusal(error);
  const failures = useRef(0);
  useEffect(() => {
    if (!isDue) return;
    failures.current += 1;
    const pause = Math.min(failures.current * TRY_AGAIN_MS, LONGEST_PAUSE_MS);
    const timer = setTimeout(() => void refetch(), pauseAfter(error, pause));
    return () => clearTimeout(timer);
  }, [isDue, error, errorUpdateCount, refetch]);
  return query;
}
