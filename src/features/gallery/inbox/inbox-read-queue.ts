import {
  type MutationKey,
  type QueryKey,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query';
import { z } from 'zod';

import {
  type CacheSnapshot,
  editQueries,
  mapItems,
  type PagedList,
  refreshQueries,
  restoreSnapshot,
} from '@/data/cache-edits';
import { galleryPost, readAnswer } from '@/data/gallery-api';
import { trackViewer, useViewerId } from '@/data/session';

import { galleryKeys } from '../keys';
import { type InboxMessage, inboxUnreadCountSchema } from '../schema';

export const inboxReadResultSchema = z.object({ unreadCount: inboxUnreadCountSchema });
type InboxReadResult = z.infer<typeof inboxReadResultSchema>;

let lastCommit: Promise<unknown> = Promise.resolve();

/**
 * Sends one read request after the other, so that the last answer holds the newest count. A request
 * that fails does not stop the next.
 */
export function commitInboxReadAndUpdateBadge(
  commit: () => Promise<unknown>,
  // For a badge on the app's icon, which the app does not set.
  _options?: { optimisticConsume?: boolean },
): Promise<InboxReadResult> {
  const result = lastCommit.then(async () => readAnswer(inboxReadResultSchema, await commit()));
  lastCommit = result.catch(() => {});
  return result;
}

const mutationKey: MutationKey = [...galleryKeys.inbox(), 'read'];

/** Takes the ids of messages; without any, all are read. */
export function useMarkInboxRead() {
  const queryClient = useQueryClient();
  const viewerId = useViewerId() ?? '';
  const messages: QueryKey = galleryKeys.inboxMessagesAll(viewerId);
  const counts: QueryKey = galleryKeys.inboxUnreadAll(viewerId);
  const both = [messages, counts];

  return useMutation({
    mutationKey,
    mutationFn: (ids: string[] | void) => {
      const isSameViewer = trackViewer();
      return commitInboxReadAndUpdateBadge(async () => {
        // While it waited for its turn, the inbox may have become somebody else's.
        if (!isSameViewer()) throw new Error('The account has changed');
        return galleryPost('/api/inbox/read', ids?.length ? { ids } : {});
      });
    },
    onMutate: async (ids) => {
      const isSameViewer = trackViewer();
      await Promise.all(both.map((queryKey) => queryClient.cancelQueries({ queryKey })));
      const snapshot: CacheSnapshot = both.flatMap((queryKey) =>
        queryClient.getQueriesData({ queryKey }),
      );

      const readAt = new Date().toISOString();
      const chosen = ids?.length ? new Set(ids) : null;
      const read = (message: InboxMessage) =>
        message.readAt || (chosen && !chosen.has(message.id)) ? message : { ...message, readAt };
      editQueries<PagedList<'messages', InboxMessage>>(queryClient, messages, (data) =>
        mapItems(data, 'messages', read),
      );
      if (!chosen) editQueries<number>(queryClient, counts, (count) => count && 0);
      return { snapshot, isSameViewer };
    },
    onError: (_error, _ids, context) => {
      if (context?.isSameViewer()) restoreSnapshot(queryClient, context.snapshot);
    },
    onSuccess: ({ unreadCount }, _ids, { isSameViewer }) => {
      if (isSameViewer())
        queryClient.setQueryData(galleryKeys.inboxUnread(viewerId, 'all'), unreadCount);
    },
    onSettled: async () => {
      // While later ones are on their way, the server's inbox is older than ours.
      if (queryClient.isMutating({ mutationKey }) > 1) return;
      await refreshQueries(queryClient, both);
    },
  });
}
