import { z } from 'zod';

import { listOf } from '@/data/schema-parts';

const text = z
  .string()
  .nullish()
  .transform((value) => value ?? '');
const amount = z.number().catch(0);

const specsSchema = z.object({ color: text, size: text, material: text });

const itemSchema = z.object({
  id: z.string(),
  productId: text,
  productName: text,
  productImage: text,
  price: z.number(),
  quantity: z.number(),
  skuSpecsJson: specsSchema.nullish().catch(null),
});
export type OrderItem = z.infer<typeof itemSchema>;

const paymentSchema = z.object({ id: z.string(), method: text, amount, transactionId: text });

const NOBODY = { name: '', username: '', image: '' };

/**
 * An order is never left out because of something that is only shown. The rows of the list have no
 * more than the first fields and the items.
 */
export const orderSchema = z.object({
  id: z.string(),
  orderNumber: text,
  status: z.string(),
  totalAmount: z.number(),
  orderCreateTime: text,
  creator: z.object({ name: text, username: text, image: text }).catch(NOBODY),
  items: listOf(itemSchema).catch([]),
  originalAmount: z.number().nullish().catch(null),
  shippingAmount: amount,
  /** In one of two forms, see `collectDiscountRows`. */
  discountSnapshot: z.looseObject({}).nullish().catch(null),
  orderPaidTime: text,
  receiver: text,
  receiverPhone: text,
  detailAddress: text,
  shippingOrder: text,
  shippingVendorName: text,
  payments: listOf(paymentSchema.extend({ paidAt: text })).catch([]),
});
export type Order = z.infer<typeof orderSchema>;

/** How many orders there are of each status. */
export const orderStatsSchema = z.record(z.string(), z.number());
export type OrderStats = z.infer<typeof orderStatsSchema>;

export const orderListPageSchema = z.object({
  data: listOf(orderSchema),
  /** A page without it is the last one. */
  pagination: z
    .object({ offset: z.number(), limit: z.number(), total: z.number() })
    .nullish()
    .catch(null),
});
export type OrderListPage = z.infer<typeof orderListPageSchema>;

/**
 * Where the next page begins, by the server's own count. One that does not move on ends the list.
 */
export function nextOffset({ pagination }: OrderListPage): number | null {
  if (!pagination || pagination.limit <= 0) return null;
  const next = pagination.offset + pagination.limit;
  return next < pagination.total ? next : null;
}

const trackSchema = z.object({
  time: text,
  desc: text,
  areaName: text,
  mainStatus: text,
  subStatus: text,
});
export type LogisticsTrack = z.infer<typeof trackSchema>;

export const orderLogisticsSchema = z.object({
  number: text,
  mainStatus: text,
  mainStatusText: text,
  subStatus: text,
  subStatusText: text,
  expressCompanyName: text,
  expressCompanyLogo: text,
  takeTime: text,
  courier: text,
  courierPhone: text,
  /** The latest comes first. */
  tracks: listOf(trackSchema).catch([]),
});
export type OrderLogistics = z.infer<typeof orderLogisticsSchema>;
