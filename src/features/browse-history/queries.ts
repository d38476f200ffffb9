/*
 * Reads the browse history page by page, for a signed-in viewer, and defines the cache keys that
 * the writes use to mark it outdated.
 */
import { cursorPages, usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { useViewerId } from '@/data/session';
import { useIsSignedIn } from '@/data/signed-in';

import { fetchHistoryPage } from './api';

export const browseHistoryKeys = {
  all: queryScopes.browseHistory,
  // The viewer's id is added behind this prefix, so accounts do not share pages, yet one key
  // covers them all.
  lists: () => [...queryScopes.browseHistory, 'list'] as const,
};

const STALE_AFTER_MS = 30_000;

/** The products that the viewer has opened, the latest first. */
export const useBrowseHistory = () =>
  usePages({
    ...cursorPages({
      queryKey: [...browseHistoryKeys.lists(), useViewerId() ?? ''],
      fetchPage: fetchHistoryPage,
      enabled: useIsSignedIn(),
    }),
    staleTime: STALE_AFTER_MS,
  });
