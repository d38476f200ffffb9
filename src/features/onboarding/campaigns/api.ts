import { readData, unlessRefused } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import type { CreatorGrowthPopupAction } from './popup-rules';
import { growthStateSchema } from './schema';

export const fetchGrowthState = () => readData(growthStateSchema, apiClient.get('/creator-growth'));

export type PopupAnswer = { eventId: string; action: CreatorGrowthPopupAction };

export const acknowledgePopup = ({ eventId, action }: PopupAnswer) =>
  unlessRefused(
    apiClient.post(apiPath`/creator-growth/popup-events/${eventId}/acknowledge`, {
      body: { action },
    }),
  );
