/*
 * Reads the inbox: its messages as a list paged by cursor, and the count of unread ones. Both keys
 * hold the viewer's id before the tab, so accounts do not share entries, and a change for one
 * viewer can reach all tabs at once.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { checkData } from '@/data/read-data';
import { useViewerId } from '@/data/session';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '../gallery-api';
import { galleryPages } from '../gallery-pages';
import { galleryKeys } from '../keys';
import { inboxUnreadCountSchema, listInboxMessagesResultSchema } from './schema';

/** The app uses the tabs "all", "interaction" and "system". */
export function useInboxMessages(tab: string, enabled = true) {
  return useInfiniteQuery(
    galleryPages({
      queryKey: galleryKeys.inboxMessages(useViewerId() ?? '', tab),
      path: () => '/api/inbox',
      params: () => ({ tab, limit: '20' }),
      page: listInboxMessagesResultSchema,
      enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    }),
  );
}

export function useInboxUnreadCount(tab = 'all', enabled = true) {
  // Asks again each minute while in use, however fresh the count is. The default tab "all" is the
  // entry into which `useMarkInboxRead` writes the server's new count.
  return useQuery({
    queryKey: galleryKeys.inboxUnread(useViewerId() ?? '', tab),
    queryFn: async () =>
      checkData(inboxUnreadCountSchema, await galleryGet('/api/inbox/unread-count', { tab })),
    enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    refetchInterval: 60_000,
    staleTime: 15_000,
  });
}
