import { useInfiniteQuery } from '@tanstack/react-query';

import { cursorPages } from '@/data/paging';
import { readData } from '@/data/read-data';
import { pageOf } from '@/data/schema-parts';
import { useViewerId } from '@/data/session';
import { useIsSignedIn } from '@/data/signed-in';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';

import { browseHistoryKeys } from './record-browse';
import { browseHistoryEntrySchema } from './schema';

const PAGE_SIZE = '20';
const STALE_AFTER_MS = 30_000;

const logTo = getLogger('NETWORK').error;

/** The products that the viewer has opened, the latest first. */
export const useBrowseHistory = () =>
  useInfiniteQuery({
    ...cursorPages({
      queryKey: [...browseHistoryKeys.lists(), useViewerId() ?? ''],
      fetchPage: (from) => {
        const answer = apiClient.get('/browse-history', { params: { limit: PAGE_SIZE, ...from } });
        return readData(pageOf(browseHistoryEntrySchema), answer);
      },
      enabled: useIsSignedIn(),
    }),
    staleTime: STALE_AFTER_MS,
  });

export const useDeleteBrowseHistory = () =>
  useWrite({
    repeatable: 'removal',
    send: (ids: string[]) => apiClient.delete('/browse-history', { body: { ids } }),
    outdates: () => [browseHistoryKeys.lists()],
    failureLog: 'Delete browse history failed',
    logTo,
  });

export const useClearBrowseHistory = () =>
  useWrite({
    repeatable: 'removal',
    send: () => apiClient.delete('/browse-history/all'),
    outdates: () => [browseHistoryKeys.lists()],
    failureLog: 'Clear browse history failed',
    logTo,
  });
