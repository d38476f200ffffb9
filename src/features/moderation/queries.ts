import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';

import { isKeptFor } from '@/data/kept-for';
import { useSession, useViewerId } from '@/data/session';
import { FEATURES } from '@/lib/feature-switches';

import { fetchBlocks, moderationKeys } from './api';
import { useModerationStore } from './moderation-store';

/** Keeps the list of blocked people in step with the server. */
export function useBlockedUsersSync() {
  const viewerId = useSession().data?.user.id;
  const query = useQuery({
    queryKey: [...moderationKeys.blocks(), viewerId],
    queryFn: fetchBlocks,
    enabled: FEATURES.moderationApiEnabled && viewerId !== undefined,
    staleTime: 5 * 60_000,
    retry: false,
  });
  const { data } = query;
  useEffect(() => {
    // Only for a list that differs from the last one: an equal one stays the same object, and what the
    // user has changed since is kept.
    if (!data) return;
    const blocks = data.map((block) => ({ ...block, ownerId: viewerId }));
    useModerationStore.getState().hydrateBlocks(blocks);
  }, [data, viewerId]);
  return query;
}

/** Whether the viewer has blocked this person. The list of the one before stays on the phone. */
export function useIsBlocked(userId: string | null | undefined): boolean {
  const viewerId = useViewerId();
  return useModerationStore(({ blocks }) => {
    const block = userId && Object.hasOwn(blocks, userId) ? blocks[userId] : undefined;
    return block !== undefined && isKeptFor(viewerId, block);
  });
}
