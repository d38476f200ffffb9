import { useQuery } from '@tanstack/react-query';

import { useViewerId } from '@/data/session';

import { fetchVerification } from './api';

export const creatorVerificationKeys = {
  all: ['creator-verification'] as const,
  /** The query adds the viewer's id. */
  status: () => [...creatorVerificationKeys.all, 'status'] as const,
};

const STALE_AFTER_MS = 30_000;

/** How far the signed-in user is on the way to becoming a creator. */
export const useCreatorVerificationStatus = (enabled = true) =>
  useQuery({
    queryKey: [...creatorVerificationKeys.status(), useViewerId() ?? ''],
    queryFn: fetchVerification,
    staleTime: STALE_AFTER_MS,
    enabled,
  });
