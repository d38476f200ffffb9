import { z } from 'zod';

import { type Coupon, createCoupons } from '../checkout/coupons';
import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toYuan } from '../core/money';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';

type Invitation = {
  partnerName?: string;
  /** What the invited get. */
  coupon?: Pick<Coupon, 'name' | 'off' | 'from'>;
  /** As the answer has it: not every partner writes a date there. */
  validUntil?: () => string;
  /** Older partners only say that there is one. */
  hasUntoldCoupon?: boolean;
};

const ONE_DAY_MS = 86_400_000;
const inDays = (days: number) => () => new Date(Date.now() + days * ONE_DAY_MS).toISOString();

const INVITATIONS: Record<string, Invitation> = {
  MOSS10: {
    partnerName: bilingual('苔藓书店', 'Moss Books'),
    coupon: {
      name: bilingual('新朋友礼券', 'Welcome treat'),
      off: { amount: 10_00 },
      from: 99_00,
    },
    validUntil: inDays(90),
  },
  INK155: {
    coupon: {
      name: bilingual('墨色会员券', 'Ink members'),
      off: { percent: 15.5, atMost: 30_00 },
      from: 0,
    },
    validUntil: () => '长期',
  },
  FRIEND: { hasUntoldCoupon: true },
  HELLO: { partnerName: bilingual('你好杂货', 'Hello Goods') },
};
/** Whoever wants to see the limit on tries enters this one. */
const TOO_OFTEN = 'BUSY';

/** Binds an account to the partner who sent it, once and for good. */
export const inviteCodes: Feature<{ bound: string[] }> = ({ api, people, shared }) => {
  const coupons = shared(createCoupons);
  const bound = new Set([people.named('laozhou').id]);

  api.get('/app/attribution/binding', (call) => ok({ bound: bound.has(signedIn(call).id) }));

  api.post('/app/attribution/bind', async (call) => {
    const { id } = signedIn(call);
    const { code } = await readBody(call, z.object({ code: z.string() }));
    const name = code.trim().toUpperCase();
    if (name === TOO_OFTEN) throw new Refusal('RATE_LIMITED');
    if (bound.has(id)) throw new Refusal('ALREADY_BOUND');
    const invitation = Object.hasOwn(INVITATIONS, name) ? INVITATIONS[name] : undefined;
    if (!invitation) throw new Refusal('INVALID_CODE', { status: 400 });

    bound.add(id);
    const { partnerName, coupon, validUntil, hasUntoldCoupon = false } = invitation;
    if (coupon) coupons.push({ ...coupon, id: `coupon-${name}-${id}`, ownerId: id });
    return ok({
      partnerName,
      couponIssued: Boolean(coupon) || hasUntoldCoupon,
      coupon: coupon ? { ...describe(coupon), validUntil: validUntil?.() } : null,
    });
  });

  return {
    seed(state) {
      for (const username of state.bound) bound.add(people.named(username).id);
    },
  };
};

const describe = ({ name, off, from }: NonNullable<Invitation['coupon']>) => ({
  name,
  ...('percent' in off
    ? {
        discountType: 'PERCENTAGE',
        discountValue: off.percent / 100,
        maxDiscountAmount: off.atMost ? toYuan(off.atMost) : null,
      }
    : { discountType: 'FIXED_AMOUNT', discountValue: toYuan(off.amount), maxDiscountAmount: null }),
  minOrderAmount: from === undefined ? null : toYuan(from),
});
