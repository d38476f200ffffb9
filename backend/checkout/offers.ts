import type { Parts } from '../core/feature';
import { bilingual } from '../core/wording';

/** Pieces of one product at a lower price, until they or the time run out. In fen. */
export type Sale = {
  id: string;
  productId: string;
  price: number;
  stockLeft: number;
  endsAt: number;
};

export type Coupon = {
  id: string;
  name: string;
  /** What it takes off an amount, both in fen. */
  off: { percent: number } | { amount: number };
  /** The least amount that it is for. */
  from?: number;
  /** For whoever types it in. */
  code?: string;
  /** Of one person, who can use it once. Without a code or an owner, everybody has it. */
  ownerId?: string;
  expired?: boolean;
  used?: boolean;
};

const DAY_MS = 86_400_000;

/** What lowers prices. */
export function createOffers({ people }: Parts) {
  const coupons: Coupon[] = [
    {
      id: 'coupon-autumn',
      name: bilingual('满 199 减 20', '¥20 off from ¥199'),
      off: { amount: 2000 },
      from: 19_900,
    },
    {
      id: 'coupon-birthday',
      name: bilingual('生日礼券', 'Birthday treat'),
      off: { amount: 1500 },
      from: 9900,
      ownerId: people.named('linxi').id,
    },
    {
      id: 'coupon-ink',
      name: bilingual('墨色九折', '10% off'),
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
  const sales: Sale[] = [
    {
      id: 'sale-1',
      productId: 'tee-fern',
      price: 7900,
      stockLeft: 2,
      endsAt: Date.now() + 2 * DAY_MS,
    },
  ];
  return { coupons, sales };
}
