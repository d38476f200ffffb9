import { refreshQueries, useWrite } from '@/data/write';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';

import { acknowledgePopup } from './api';
import { creatorGrowthKeys } from './queries';

/** Tells the server what the user chose, and ends when the state has been read again. */
export const useAcknowledgeCreatorGrowthPopup = () =>
  useWrite({
    repeatable: false,
    send: acknowledgePopup,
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
