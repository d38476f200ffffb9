import type { CheckoutPreviewInput } from '../../src/features/checkout/schema';
import type { Toolkit } from '../core/feature';
import { bilingual } from '../core/wording';

/** Amounts are in fen. */
export type Coupon = {
  id: string;
  name: string;
  off: { percent: number; atMost?: number } | { amount: number };
  /** The least amount that it is for. */
  from?: number;
  /** For whoever types it in. */
  code?: string;
  /** Whose it is: one person's, for one order. Without a code or an owner, everybody has it. */
  ownerId?: string;
  expired?: boolean;
  used?: boolean;
};

/** All coupons, as `toolkit.shared(createCoupons)`. */
export const createCoupons = ({ people }: Toolkit): Coupon[] => [
  {
    id: 'coupon-autumn',
    name: bilingual('满 299 减 20', '¥20 off from ¥299'),
    off: { amount: 20_00 },
    from: 299_00,
  },
  {
    id: 'coupon-birthday',
    name: bilingual('生日礼券', 'Birthday treat'),
    off: { amount: 25_00 },
    from: 299_00,
    ownerId: people.named('linxi').id,
  },
  {
    id: 'coupon-ink',
    name: bilingual('全场九折', '10% off'),
    off: { percent: 10 },
    code: 'INK10',
  },
  {
    id: 'coupon-gift',
    name: bilingual('整单赠送', 'On the house'),
    off: { percent: 100 },
    code: 'GIFT',
  },
  {
    id: 'coupon-spring',
    name: bilingual('春日八折', 'Spring sale'),
    off: { percent: 20 },
    code: 'SPRING',
    expired: true,
  },
];

const REFUSALS = {
  COUPON_NOT_FOUND: bilingual('没有这个优惠码', "This code doesn't exist"),
  COUPON_EXPIRED: bilingual('这个优惠码已经过期', 'This code has expired'),
  COUPON_MIN_AMOUNT: bilingual(
    '还没达到这张券的使用金额',
    'The order is too small for this coupon',
  ),
};

export const valueOf = ({ off }: Coupon, amount: number): number =>
  'percent' in off
    ? Math.min(Math.round((amount * off.percent) / 100), off.atMost ?? amount)
    : Math.min(off.amount, amount);

type Choice = { coupon?: Coupon; warning?: { code: string; message: string } };
type Wish = Pick<CheckoutPreviewInput, 'couponCode' | 'userCouponId' | 'noCoupon'>;

/**
 * The coupon that a buyer asks for; without a wish, or when that one is refused, the one that takes
 * off most.
 */
export function chooseCoupon(
  coupons: Coupon[],
  { couponCode, userCouponId, noCoupon }: Wish,
  viewerId: string | null,
  { amount, isWholesale }: { amount: number; isWholesale: boolean },
): Choice {
  if (noCoupon) return {};
  const isEnough = ({ from = 0 }: Coupon) => amount >= from;
  const mine = coupons.filter(
    ({ code, ownerId, used, expired }) =>
      !code && !used && !expired && (!ownerId || ownerId === viewerId),
  );
  const [best] = mine
    .filter(isEnough)
    .sort((one, other) => valueOf(other, amount) - valueOf(one, amount));
  // Wholesale prices stand as they are told, unless the buyer names a coupon.
  const coupon = isWholesale ? undefined : best;
  if (!couponCode && !userCouponId) return { coupon };
  const refuse = (code: keyof typeof REFUSALS) => ({
    coupon,
    warning: { code, message: REFUSALS[code] },
  });
  const wanted = couponCode
    ? coupons.find(({ code }) => code === couponCode.toUpperCase())
    : mine.find(({ id }) => id === userCouponId);
  if (!wanted) return refuse('COUPON_NOT_FOUND');
  if (wanted.expired) return refuse('COUPON_EXPIRED');
  return isEnough(wanted) ? { coupon: wanted } : refuse('COUPON_MIN_AMOUNT');
}
