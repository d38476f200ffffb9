import { useEffect, useRef } from 'react';

import { isRefusal } from '@/lib/idempotent-request';

type AnyQuery = {
  data: unknown;
  error: unknown;
  errorUpdateCount: number;
  refetch: () => unknown;
};

const TRY_AGAIN_MS = 5000;
const LONGEST_PAUSE_MS = 30_000;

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
    const timer = setTimeout(() => void refetch(), pause);
    return () => clearTimeout(timer);
  }, [isDue, errorUpdateCount, refetch]);
  return query;
}
