/*
 * Reads the inbox from the server: the messages of a tab in pages of 20, and the number of unread
 * ones. Both sit in the query cache under keys with the viewer's id, which keeps accounts apart.
 */
import { useQuery } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { checkData } from '@/data/read-data';
import { useViewerId } from '@/data/session';
import { refreshQueries } from '@/data/write';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '@/features/gallery/api';
import { galleryPages } from '@/features/gallery/gallery-pages';
import { galleryKeys } from '@/features/gallery/keys';
import { queryClient } from '@/lib/query-client';

import { inboxUnreadCountSchema, listInboxMessagesResultSchema } from './schema';

/** The app uses the tabs "all", "interaction" and "system". */
export function useInboxMessages(tab: string, enabled = true) {
  return usePages(
    galleryPages({
      queryKey: galleryKeys.inboxMessages(useViewerId() ?? '', tab),
      path: () => '/inbox',
      params: () => ({ tab, limit: '20' }),
      page: listInboxMessagesResultSchema,
      enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    }),
  );
}

/** Reads all tabs again, and the count. */
export const refreshInbox = (): Promise<void> =>
  queryClient.refetchQueries(
    { queryKey: queryScopes.inbox, type: 'active' },
    { cancelRefetch: false },
  );

/** Only the count is polled. When it rises, the lists are read again for the new message. */
export function useInboxUnreadCount(tab = 'all', enabled = true) {
  const viewerId = useViewerId() ?? '';
  const queryKey = galleryKeys.inboxUnread(viewerId, tab);
  return useQuery({
    queryKey,
    queryFn: async () => {
      const answer = await galleryGet('/inbox/unread-count', { tab });
      const count = checkData(inboxUnreadCountSchema, answer);
      // Read before this answer enters the cache, so it is the former count. On the first load
      // there is none, and count stands in for it, so nothing is refreshed. From 3 to 5 the lists
      // are read again; from 5 to 3 they are not.
      const known = queryClient.getQueryData<number>(queryKey) ?? count;
      // Not awaited, so the new count does not wait for the lists.
      if (count > known) void refreshQueries([galleryKeys.inboxMessagesAll(viewerId)]);
      return count;
    },
    enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    refetchInterval: 60_000,
    staleTime: 15_000,
  });
}
