import type { RouterDestination } from '@/navigation/app-links';

import type { InboxMessage } from './schema';
import { resolveInboxHref } from '../notification-links';

export const INBOX_TABS = ['all', 'interaction', 'system'] as const;
export type InboxTab = (typeof INBOX_TABS)[number];

/** These always come from another person, even if the message does not say who. */
const ACTOR_TYPES = new Set([
  'gallery.post.liked',
  'gallery.work.liked',
  'gallery.work.commented',
  'gallery.comment.replied',
  'gallery.post.reblogged',
  'gallery.user.followed',
]);

/** Where a tap on the message leads; null for one that only tells something. */
export function resolveInboxMessageHref({
  type,
  workId,
  link,
}: InboxMessage): RouterDestination | null {
  if (type === 'gallery.task.failed') return null;
  if (type === 'gallery.task.succeeded' && workId) {
    return { pathname: '/gallery/work/[id]', params: { id: workId, owner: 'me' } };
  }
  return resolveInboxHref(link);
}

export const isInboxActorMessage = ({
  type,
  actorId,
  actorUsername,
  actorName,
  avatarUrl,
}: InboxMessage): boolean =>
  ACTOR_TYPES.has(type) || Boolean(actorId || actorUsername || actorName || avatarUrl);

export const resolveInboxActorHref = (message: InboxMessage): RouterDestination | null =>
  message.actorUsername
    ? { pathname: '/gallery/author/[username]', params: { username: message.actorUsername } }
    : null;
