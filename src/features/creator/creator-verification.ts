import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { CREATOR_GROWTH_QUERY_ROOT, queryScopes } from '@/data/query-scopes';
import { readData, unlessRefused } from '@/data/read-data';
import { text } from '@/data/schema-parts';
import { refreshSession, useViewerId } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { isApiErrorCode } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { settleWithin } from '@/lib/time-limit';

export const creatorVerificationKeys = {
  all: ['creator-verification'] as const,
  /** The query adds the viewer's id. */
  status: () => [...creatorVerificationKeys.all, 'status'] as const,
};

const verificationSchema = z.object({
  verified: z.boolean(),
  verifiedAt: text,
  /** The upgrade may be asked for. */
  taskCompleted: z.boolean().catch(false),
  /** The group for creators, in whatever form it comes: who shows it checks it. */
  communityQrcode: z.unknown().optional(),
});
export type CreatorVerificationStatus = z.infer<typeof verificationSchema>;

const logger = getLogger('CREATOR');

const statusQuery = (viewerId: string) =>
  queryOptions({
    queryKey: [...creatorVerificationKeys.status(), viewerId] as const,
    queryFn: () => readData(verificationSchema, apiClient.get('/creator-verifications')),
    staleTime: 30_000,
  });

/** How far the signed-in user is on the way to becoming a creator. */
export const useCreatorVerificationStatus = (enabled = true) =>
  useQuery({ ...statusQuery(useViewerId() ?? ''), enabled });

const AFTER_UPGRADE = [
  creatorVerificationKeys.status(),
  queryScopes.userProfile,
  queryScopes.productManage,
  queryScopes.creatorProducts,
  // It still holds the invitation to become a creator.
  CREATOR_GROWTH_QUERY_ROOT,
];

/**
 * Makes the user a creator, and ends when the new status has been read. A user who is one already
 * gets a failure, after which everything is up to date as well.
 */
export const useUpgradeCreator = () =>
  useWrite({
    send: async () => {
      await unlessRefused(apiClient.post('/creator-verifications/upgrade'));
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
