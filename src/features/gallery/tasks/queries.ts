import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { checkData } from '@/data/read-data';
import { useViewerId } from '@/data/session';

import { galleryGet, galleryPost, useAuthenticatedGalleryQueryEnabled } from '../api';
import { type CreditQuoteInput, galleryKeys } from '../keys';
import { creditQuoteSchema, taskListSchema } from './schema';
import { getMyGalleryTasksPollingInterval } from './task-polling';

const HALF_A_MINUTE_MS = 30_000;

const balanceSchema = z.looseObject({ balance: z.number().nullish() });

export function useMyGalleryCreditBalance() {
  return useQuery({
    queryKey: galleryKeys.creditBalance(useViewerId() ?? ''),
    queryFn: async () => checkData(balanceSchema, await galleryGet('/gallery/credits')),
    enabled: useAuthenticatedGalleryQueryEnabled(),
    staleTime: HALF_A_MINUTE_MS,
  });
}

/** What a generation would cost, and whether the viewer can pay for it. */
export function useGalleryGenerationCreditQuote(input?: CreditQuoteInput) {
  return useQuery({
    queryKey: galleryKeys.creditQuote(useViewerId() ?? '', input),
    queryFn: async () => {
      if (!input) throw new Error('Gallery credit quote input is required');
      return checkData(creditQuoteSchema, await galleryPost('/gallery/credits/quote', input));
    },
    enabled: useAuthenticatedGalleryQueryEnabled(Boolean(input?.templateId)),
    staleTime: HALF_A_MINUTE_MS,
    retry: false,
  });
}

export const ownTasks = {
  queryKey: galleryKeys.tasks(),
  queryFn: async () => checkData(taskListSchema, await galleryGet('/gallery/tasks')),
};

export function useMyGalleryTasks(enabled = true) {
  return useQuery({
    ...ownTasks,
    enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    refetchInterval: ({ state }) => getMyGalleryTasksPollingInterval(state.data),
  });
}
