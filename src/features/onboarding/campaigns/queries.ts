import { useQuery } from '@tanstack/react-query';

import { CREATOR_GROWTH_QUERY_ROOT } from '@/data/query-scopes';

import { fetchGrowthState } from './api';

export const creatorGrowthKeys = {
  all: CREATOR_GROWTH_QUERY_ROOT,
  state: (userId: string) => [...creatorGrowthKeys.all, 'state', userId] as const,
};

const STALE_AFTER_MS = 30_000;

/** What the user has reached so far, and the pop-ups that are due for it. */
export const useCreatorGrowthState = (userId: string, enabled = true) =>
  useQuery({
    queryKey: creatorGrowthKeys.state(userId),
    queryFn: fetchGrowthState,
    staleTime: STALE_AFTER_MS,
    enabled,
  });
