import { onlineManager, QueryClient } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

import { getLogger } from './logger';

export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: 60_000,
      retry: 2,
      // Said outright, because a query that runs offline too would otherwise lose it.
      refetchOnReconnect: true,
    },
    // Held back offline, an order would be sent minutes after the user gave up. Likes, saves and
    // follows may wait and say so themselves.
    mutations: { networkMode: 'always' },
  },
});

const logger = getLogger('QUERY');

queryClient.getQueryCache().subscribe((event) => {
  if (event.type !== 'updated' || event.action.type !== 'error') return;
  const { queryKey } = event.query;
  logger.error('Query failed', { queryKey, error: describe(event.action.error) });
});

queryClient.getMutationCache().subscribe((event) => {
  if (event.type !== 'updated' || event.action.type !== 'error') return;
  const { mutationKey } = event.mutation.options;
  logger.error('Mutation failed', { mutationKey, error: describe(event.action.error) });
});

/** An error without its stack, and with what the server answered. */
function describe(error: unknown): unknown {
  if (!(error instanceof Error)) return error;
  const { name, message, status, body } = error as Error & { status?: unknown; body?: unknown };
  return { name, message, status, body };
}

/**
 * For signing in and out: nothing of one user reaches the next. Screens that are open load their
 * data anew, and actions that still wait for the network are forgotten.
 */
export function emptyQueryCache(): void {
  const mutations = queryClient.getMutationCache();
  for (const mutation of mutations.getAll()) {
    if (mutation.state.isPaused) mutations.remove(mutation);
  }
  queryClient.removeQueries({ type: 'inactive' });
  // Taking these away as well would leave their screens with the old data, or loading for ever.
  void queryClient.resetQueries();
}

export function useNetwork(): { isOnline: boolean } {
  const isOnline = useSyncExternalStore(subscribe, readOnline, readOnline);
  return { isOnline };
}

const subscribe = (onChange: () => void) => onlineManager.subscribe(onChange);
const readOnline = () => onlineManager.isOnline();
