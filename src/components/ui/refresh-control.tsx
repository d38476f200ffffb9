import { useRef, useState } from 'react';
import type { RefreshControlProps } from 'react-native';

import { useNetwork } from '@/lib/query-client';
import { RefreshControl } from '@/platform/refresh-control';

type AsyncRefreshControlProps = Omit<RefreshControlProps, 'refreshing' | 'onRefresh'> & {
  onRefresh: () => unknown;
  refreshing?: boolean;
};

/** Pull to refresh: the spinner stays until what `onRefresh` returns has ended, well or not. */
export function AsyncRefreshControl({
  onRefresh,
  refreshing: isRefreshing = false,
  ...props
}: AsyncRefreshControlProps) {
  const { refreshing, refresh } = useAsyncRefresh(onRefresh, isRefreshing);
  return <RefreshControl {...props} onRefresh={refresh} refreshing={refreshing} />;
}

/** One refresh at a time: who asks again meanwhile gets the one that is running. */
export function useAsyncRefresh(onRefresh: () => unknown, isRefreshing = false) {
  const [isRunning, setIsRunning] = useState(false);
  const running = useRef<Promise<void> | null>(null);
  const refresh = (): Promise<void> => {
    if (running.current) return running.current;
    const run = Promise.resolve()
      .then(onRefresh)
      .then(() => {});
    running.current = run;
    setIsRunning(true);
    const end = () => {
      running.current = null;
      setIsRunning(false);
    };
    // Both ways, so that a pull that fails is not reported as an error that nobody heard.
    run.then(end, end);
    return run;
  };
  // Without a network, queries wait for it, and so would the spinner.
  const { isOnline } = useNetwork();
  return { refreshing: isOnline && (isRefreshing || isRunning), refresh };
}
