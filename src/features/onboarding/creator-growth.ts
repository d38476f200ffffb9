import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { CREATOR_GROWTH_QUERY_ROOT } from '@/data/query-scopes';
import { readData, unlessRefused } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { refreshQueries, useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';

import type { CreatorGrowthPopupAction } from './popup-rules';

export const creatorGrowthKeys = {
  all: CREATOR_GROWTH_QUERY_ROOT,
  state: (userId: string) => [...creatorGrowthKeys.all, 'state', userId] as const,
};

const popupEventSchema = z.looseObject({
  eventId: z.string(),
  /** One of the known types, or one that this app never shows. */
  type: z.string(),
  sourceProductId: text.catch(null),
});
export type CreatorGrowthPopupEvent = z.infer<typeof popupEventSchema>;

const growthStateSchema = z.looseObject({
  /** In the order in which they are to be shown. */
  pendingPopupEvents: listOf(popupEventSchema).catch([]),
  flashSale: z
    .looseObject({ quotaTotal: z.number().nullish().catch(null) })
    .nullish()
    .catch(null),
});
export type CreatorGrowthState = z.infer<typeof growthStateSchema>;

const growthStateQuery = (userId: string) =>
  queryOptions({
    queryKey: creatorGrowthKeys.state(userId),
    queryFn: () => readData(growthStateSchema, apiClient.get('/creator-growth')),
    staleTime: 30_000,
  });

/** What the user has reached so far, and the pop-ups that are due for it. */
export const useCreatorGrowthState = (userId: string, enabled = true) =>
  useQuery({ ...growthStateQuery(userId), enabled });

type Answer = { eventId: string; action: CreatorGrowthPopupAction };

/** Tells the server what the user chose, and ends when the state has been read again. */
export const useAcknowledgeCreatorGrowthPopup = () =>
  useWrite({
    send: ({ eventId, action }: Answer) =>
      unlessRefused(
        apiClient.post(apiPath`/creator-growth/popup-events/${eventId}/acknowledge`, {
          body: { action },
        }),
      ),
    outdates: () => [creatorGrowthKeys.all],
    waitsForReads: true,
    failureLog: 'Creator-growth popup acknowledgement failed',
    logDetails: ({ eventId, action }) => ({ eventId, action }),
    logTo: getLogger('CREATOR_GROWTH').error,
    onError: async (error) => {
      // After a lost answer, the state is read again anyway.
      if (!mayHaveActed(error)) await refreshQueries([creatorGrowthKeys.all]);
    },
  });
