import { readData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { apiClient } from '@/lib/api-client';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

import { attributionKeys, type Binding, fetchBinding } from './queries';
import { bindAnswerSchema } from './schema';

const logger = getLogger('ATTRIBUTION');

/** Tells after a lost answer whether the account, free until now, is bound. */
async function hasBound(): Promise<boolean> {
  const known = queryClient.getQueriesData<Binding>({ queryKey: attributionKeys.binding() });
  const wasFree = known.some(([, binding]) => binding?.bound === false);
  return wasFree && (await fetchBinding()).bound === true;
}

export const useBindInviteCode = () =>
  useWrite({
    repeatable: false,
    // The form says it.
    opensSignIn: false,
    send: async ({ code }: { code: string }) => {
      const call = apiClient.post('/app/attribution/bind', { body: { code } });
      const answer = await readData(bindAnswerSchema, call).catch(async (error: unknown) => {
        if (mayHaveActed(error) && (await hasBound().catch(() => false))) {
          return bindAnswerSchema.parse(null);
        }
        throw error;
      });
      const { partnerName, couponIssued } = answer;
      logger.info('Invite code bound', { partnerName, couponIssued });
      return answer;
    },
    // The coupon that comes with it counts for every price from now on.
    outdates: () => [attributionKeys.binding(), productKeys.promoPreviewAll()],
    failureLog: 'Bind invite code failed',
    logTo: logger.error,
  });
