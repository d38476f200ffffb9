import { hashKey, onlineManager, QueryClient, type QueryKey } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

import { NoAnswerError, readApiFailure } from './api-errors';
import { getLogger } from './logger';

declare module '@tanstack/react-query' {
  interface Register {
    /** What the log says of a failed mutation, and what it adds about the one that was changed. */
    mutationMeta: {
      failureLog?: string;
      logDetails?(variables: unknown): object;
      /** Where it is written, and how gravely. */
      logTo?(message: string, details: unknown): void;
    };
  }
}

class ScreenQueryClient extends QueryClient {
  /**
   * Held back while offline, a first read would leave its screen loading without an end. It fails
   * instead, so that the screen can say so. What is on screen stays until the network is back.
   */
  override getQueryDefaults(queryKey: QueryKey) {
    const isRead = this.getQueryCache().get(hashKey(queryKey))?.state.data !== undefined;
    const networkMode = isRead ? ('online' as const) : ('always' as const);
    return { ...super.getQueryDefaults(queryKey), networkMode };
  }
}

/**
 * Three tries in all. Offline, or after the long wait for an answer that never came, the others would
 * only delay what the screen has to say.
 */
export const mayTryAgain = (failures: number, error: unknown) =>
  failures < 2 && onlineManager.isOnline() && !(error instanceof NoAnswerError);

export const queryClient = new ScreenQueryClient({
  defaultOptions: {
    queries: {
      staleTime: 60_000,
      retry: mayTryAgain,
      // Said outright, because a query that runs offline too would otherwise lose it.
      refetchOnReconnect: true,
    },
    // Held back offline, an order would be sent minutes after the user gave up. Likes, saves and
    // follows may wait and say so themselves.
    mutations: { networkMode: 'always' },
  },
});

const logger = getLogger('QUERY');

const FINAL_REFUSALS = [400, 401, 403, 404, 'UNAUTHORIZED', 'FORBIDDEN', 'NOT_FOUND'];

/**
 * The `retry` of queries whose screens can say that something is gone or not for this user. Asked again, the
 * server would say the same, and the user would look at a skeleton meanwhile.
 */
export function retryUnlessGone(failures: number, error: unknown): boolean {
  const { status, code } = readApiFailure(error);
  return (
    mayTryAgain(failures, error) &&
    ![status, code].some((one) => one && FINAL_REFUSALS.includes(one))
  );
}

queryClient.getQueryCache().subscribe((event) => {
  if (event.type !== 'updated' || event.action.type !== 'error') return;
  const { queryKey } = event.query;
  logger.error('Query failed', { queryKey, error: describe(event.action.error) });
});

queryClient.getMutationCache().subscribe((event) => {
  if (event.type !== 'updated' || event.action.type !== 'error') return;
  const { options, meta, state } = event.mutation;
  const log = meta?.logTo ?? logger.error;
  log(meta?.failureLog ?? 'Mutation failed', {
    mutationKey: options.mutationKey,
    ...meta?.logDetails?.(state.variables),
    error: describe(event.action.error),
  });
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
  // Taking the others away as well would leave their screens with the old data, or loading for ever.
  // Among them are those that are switched off, though the query client calls them inactive.
  queryClient.removeQueries({ predicate: (query) => query.getObserversCount() === 0 });
  void queryClient.resetQueries();
}

export function useNetwork(): { isOnline: boolean } {
  const isOnline = useSyncExternalStore(subscribe, readOnline, readOnline);
  return { isOnline };
}

const subscribe = (onChange: () => void) => onlineManager.subscribe(onChange);
const readOnline = () => onlineManager.isOnline();
