import { z } from 'zod';

import { listOf } from '@/data/schema-parts';
import { i18n } from '@/lib/i18n/i18n';

import type { Order } from '../schema';

const PAID = ['PAID', 'PROCESSING', 'SHIPPED', 'RECEIVED', 'PARTIAL_REFUNDED', 'REFUNDED'];

/** Whether money was paid for it. A closed order may have been paid before. */
export function wasPaid({ status, orderPaidTime, payments }: Order): boolean {
  if (status === 'PENDING') return false;
  return (
    PAID.includes(status) || orderPaidTime !== '' || payments.some(({ paidAt }) => paidAt !== '')
  );
}

export function maskReceiverPhone(phone: string): string {
  if (phone.length === 0) return '';
  if (phone.length >= 7) return `${phone.slice(0, 3)}****${phone.slice(-4)}`;
  return phone.length >= 3 ? `${phone.slice(0, 1)}***${phone.slice(-1)}` : '****';
}

const discountList = listOf(z.object({ label: z.string(), amount: z.number() })).catch([]);
const olderDiscounts = z.object({
  bulkDiscount: z.number().catch(0),
  couponDiscount: z.number().catch(0),
  couponName: z.string().nullish().catch(null),
});

/** What was taken off the price. Orders keep it in the form that was usual when they were made. */
export function collectDiscountRows(
  snapshot: Order['discountSnapshot'],
): { label: string; amount: number }[] {
  if (!snapshot) return [];
  let rows = [];
  if ('discounts' in snapshot) {
    rows = discountList.parse(snapshot.discounts);
  } else {
    const { bulkDiscount, couponDiscount, couponName } = olderDiscounts.parse(snapshot);
    rows = [
      { label: i18n._('iDyW_K' /* Bulk discount */), amount: bulkDiscount },
      { label: couponName || i18n._('7J14Nc' /* Coupon */), amount: couponDiscount },
    ];
  }
  return rows.filter(({ amount }) => amount > 0);
}
