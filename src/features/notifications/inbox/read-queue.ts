import { z } from 'zod';

import { change } from '@/data/edits';
import { mapItems, type PagedList } from '@/data/paged-list';
import { queryScopes } from '@/data/query-scopes';
import { checkData } from '@/data/read-data';
import { useViewerId } from '@/data/session';
import { inTurn, useWrite } from '@/data/write';
import { queryClient } from '@/lib/query-client';

import { galleryPost } from '@/features/gallery/api';
import { galleryKeys } from '@/features/gallery/keys';
import { type InboxMessage, inboxUnreadCountSchema } from './schema';

export const inboxReadResultSchema = z.object({ unreadCount: inboxUnreadCountSchema });
type InboxReadResult = z.infer<typeof inboxReadResultSchema>;

/** Sends one read request after the other, so that the last answer holds the newest count. */
export const commitInboxReadAndUpdateBadge = (
  commit: () => Promise<unknown>,
  // For a badge on the app's icon, which the app does not set.
  _options?: { optimisticConsume?: boolean },
): Promise<InboxReadResult> =>
  inTurn('inbox', async () => checkData(inboxReadResultSchema, await commit()));

/** Takes the ids of messages; without any, all are read. */
const markInboxRead = (ids: string[] | void) =>
  commitInboxReadAndUpdateBadge(() => galleryPost('/inbox/read', ids?.length ? { ids } : {}));

/** For a message that was opened from outside the app, before any screen shows it. */
export async function acknowledgeInboxMessage(id: string): Promise<void> {
  await markInboxRead([id]);
  await queryClient.invalidateQueries({ queryKey: queryScopes.inbox });
}

export function useMarkInboxRead(onError?: (error: unknown) => unknown) {
  const viewerId = useViewerId() ?? '';
  const messages = galleryKeys.inboxMessagesAll(viewerId);
  const counts = galleryKeys.inboxUnreadAll(viewerId);
  return useWrite({
    repeatable: 'change',
    send: markInboxRead,
    preview: (ids) => {
      const readAt = new Date().toISOString();
      const chosen = ids?.length ? new Set(ids) : null;
      const read = change(messages, (list: PagedList<'messages', InboxMessage>) =>
        mapItems(list, 'messages', (message) =>
          message.readAt || (chosen && !chosen.has(message.id)) ? message : { ...message, readAt },
        ),
      );
      return chosen ? [read] : [read, change(counts, () => 0)];
    },
    apply: ({ unreadCount }) => [
      change(galleryKeys.inboxUnread(viewerId, 'all'), () => unreadCount),
    ],
    outdates: () => [messages, counts],
    waitsForReads: true,
    onError,
  });
}
