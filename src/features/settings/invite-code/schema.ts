import { z } from 'zod';

import { text } from '@/data/schema-parts';
import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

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
export const bindAnswerSchema = z
  .object({
    partnerName: text.catch(null),
    couponIssued: z.boolean().catch(false),
    coupon: couponSchema.nullish().catch(null),
  })
  .catch({ partnerName: null, couponIssued: false, coupon: null });

export const LONGEST_CODE = 40;

/** What the form takes, with messages in the language of the moment. */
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
