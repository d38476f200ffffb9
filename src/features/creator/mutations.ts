import { CREATOR_GROWTH_QUERY_ROOT, queryScopes } from '@/data/query-scopes';
import { makeSure } from '@/data/read-data';
import { refreshSession } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { isApiErrorCode } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { settleWithin } from '@/lib/time-limit';

import { fetchVerification, upgradeToCreator } from './api';
import { creatorVerificationKeys } from './queries';

const logger = getLogger('CREATOR');

const AFTER_UPGRADE = [
  creatorVerificationKeys.status(),
  queryScopes.userProfile,
  queryScopes.productManage,
  queryScopes.creatorProducts,
  // Its pop-up events still hold the invitation to become a creator.
  CREATOR_GROWTH_QUERY_ROOT,
];

/**
 * Makes the user a creator, and ends when the new status has been read. A user who is one already
 * gets a failure, after which everything is up to date as well.
 */
export const useUpgradeCreator = () =>
  useWrite({
    repeatable: false,
    // The question that it comes from says so by itself.
    opensSignIn: false,
    send: async () => {
      await makeSure(upgradeToCreator(), async () => (await fetchVerification()).verified);
      logger.info('Creator upgrade completed');
    },
    outdates: () => AFTER_UPGRADE,
    waitsForReads: true,
    failureLog: 'Creator upgrade rejected',
    logTo: logger.warn,
    onError: async (error) => {
      if (isApiErrorCode(error, 'ALREADY_VERIFIED')) await refreshQueries(AFTER_UPGRADE);
      // After a lost answer, everything is read again anyway.
      else if (!mayHaveActed(error)) await refreshQueries([creatorVerificationKeys.status()]);
    },
  });

const LONGEST_SESSION_READ_MS = 5000;

/** The same for screens: the session knows of it too, and a creator who upgrades again succeeds. */
export function useBecomeCreator(): () => Promise<void> {
  const { mutateAsync: upgrade } = useUpgradeCreator();
  return async () => {
    try {
      await upgrade();
    } catch (error) {
      if (!isApiErrorCode(error, 'ALREADY_VERIFIED')) throw error;
    }
    await settleWithin(LONGEST_SESSION_READ_MS, refreshSession());
  };
}
