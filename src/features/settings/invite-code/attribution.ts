import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { text } from '@/data/schema-parts';
import { useViewerId } from '@/data/session';
import { useWrite } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { apiClient } from '@/lib/api-client';
import { i18n } from '@/lib/i18n/i18n';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';
import { isUpTo } from '@/lib/text-length';

const attributionKeys = {
  all: ['attribution'] as const,
  /** The query adds the viewer's id. */
  binding: () => [...attributionKeys.all, 'binding'] as const,
};

const amount = z.number().nullish().catch(null);

const couponSchema = z.object({
  name: z.string().catch(''),
  /** "FIXED_AMOUNT", or a percentage. */
  discountType: text.catch(null),
  /** In yuan, or the part that is taken off: 0.15 is 15 %. */
  discountValue: z.number(),
  minOrderAmount: amount,
  maxDiscountAmount: amount,
  validUntil: text.catch(null),
});
export type Coupon = z.infer<typeof couponSchema>;

/** The account is bound by then, so nothing in the answer may make a failure of it. */
const bindAnswerSchema = z
  .object({
    partnerName: text.catch(null),
    couponIssued: z.boolean().catch(false),
    coupon: couponSchema.nullish().catch(null),
  })
  .catch({ partnerName: null, couponIssued: false, coupon: null });

const logger = getLogger('ATTRIBUTION');

const bindingSchema = z.object({ bound: z.boolean().optional() });
const fetchBinding = () => readData(bindingSchema, apiClient.get('/app/attribution/binding'));

/** Whether the account belongs to the partner of an invite code, which happens only once. */
export function useBindingStatus() {
  const viewerId = useViewerId();
  return useQuery({
    queryKey: [...attributionKeys.binding(), viewerId],
    queryFn: fetchBinding,
    enabled: Boolean(viewerId),
    staleTime: 5 * 60_000,
  });
}

/** After a lost answer: the account was free, and now it is not. */
async function hasBound(error: unknown): Promise<boolean> {
  const known = queryClient.getQueriesData<z.infer<typeof bindingSchema>>({
    queryKey: attributionKeys.binding(),
  });
  if (!mayHaveActed(error) || !known.some(([, status]) => status?.bound === false)) return false;
  return (await fetchBinding().catch(() => null))?.bound === true;
}

export const useBindInviteCode = () =>
  useWrite({
    send: async ({ code }: { code: string }) => {
      const call = apiClient.post('/app/attribution/bind', { body: { code } });
      const answer = await readData(bindAnswerSchema, call).catch(async (error: unknown) => {
        if (await hasBound(error)) return bindAnswerSchema.parse(null);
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

export const LONGEST_CODE = 40;

/** Made anew for each check, so that its messages are in the language of the moment. */
export const createInviteCodeSchema = () =>
  z.object({
    code: z
      .string()
      .trim()
      .min(1, { error: i18n._('aj1z2j' /* Enter the invite code */) })
      .refine(isUpTo(LONGEST_CODE), {
        error: i18n._('awMuOM' /* Invite codes have at most 40 characters */),
      }),
  });
