import { useState } from 'react';

import { useViewerId } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useOneRunEach } from '@/lib/one-run';
import { useNewest } from '@/lib/use-newest';

import { useGalleryFollowStates } from './queries';
import type { GalleryFollowUser } from './schema';
import { useGallerySocialActionFailurePresenter } from './social-failures';
import { useSetGalleryFollowState } from './social-mutations';

const NOBODY: ReadonlySet<string> = new Set();

type FollowButtonsInput = {
  /** Everybody on screen. */
  userIds: readonly string[];
  enabled: boolean;
  /** Where a guest comes back to from sign-in. */
  returnTo: string;
};

/** What the follow buttons of a list show and do. */
export function useFollowButtons({ userIds, enabled, returnTo }: FollowButtonsInput) {
  const viewerId = useViewerId();
  const ids = userIds.filter((id) => id !== viewerId);
  const { data, isPending, refetch } = useGalleryFollowStates(ids, enabled);

  // With each further page of people, the query begins anew. Until it answers, the buttons show what
  // it said last.
  const [known, setKnown] = useState({ viewerId, data });
  if (known.viewerId !== viewerId || (data && known.data !== data)) setKnown({ viewerId, data });
  const answer = data ?? (known.viewerId === viewerId ? known.data : undefined);
  const followed = answer ? new Set(answer) : NOBODY;

  const [changing, setChanging] = useState(NOBODY);
  const { mutateAsync } = useSetGalleryFollowState();
  const gate = useAuthActionGate(returnTo);
  const present = useGallerySocialActionFailurePresenter({ returnTo });

  const change = useOneRunEach(async (targetUserId: string, target?: GalleryFollowUser) => {
    setChanging((others) => new Set(others).add(targetUserId));
    await mutateAsync({ targetUserId, following: !followed.has(targetUserId), target }).catch(
      (error) => present('follow', error, targetUserId),
    );
    setChanging((all) => new Set([...all].filter((id) => id !== targetUserId)));
  });
  const newest = useNewest({ change, gate });
  /** A stable function: with a new one, every cell of a list would render again. */
  const toggle = (userId: string, target?: GalleryFollowUser) => {
    newest().gate.run(() => void newest().change(userId, target));
  };

  const isAwaited = Boolean(viewerId) && ids.length > 0 && isPending;
  return {
    viewerId,
    isFollowing: (userId: string) => followed.has(userId),
    isBusy: (userId: string) => isAwaited || changing.has(userId),
    toggle,
    refetch: async () => {
      if (viewerId && enabled && ids.length > 0) await refetch();
    },
  };
}
