import { z } from 'zod';

import { checkData, done, readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { orderListPageSchema, orderLogisticsSchema, orderSchema, orderStatsSchema } from './schema';
import { PAGE_SIZE } from './statuses';

type Options = { signal: AbortSignal };

/** Bounds of the time of ordering, in milliseconds, and the key of a category. */
export type OrderQueryFilters = { category?: string; startTime?: string; endTime?: string };

const given = (params: Record<string, string | undefined>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(params).filter((entry): entry is [string, string] => Boolean(entry[1])),
  );

export async function fetchOrderPage(
  { category, startTime, endTime, status }: OrderQueryFilters & { status?: string },
  { pageParam, signal }: Options & { pageParam: number },
) {
  const page = { offset: String(pageParam), limit: String(PAGE_SIZE) };
  const params = given({ ...page, status, category, startTime, endTime });
  return checkData(orderListPageSchema, await apiClient.get('/orders', { params, signal }));
}

export const fetchOrder = (id: string, { signal }: Options) =>
  readData(orderSchema, apiClient.get(apiPath`/orders/${id}`, { signal }));

export function fetchOrderStats(
  { category, startTime, endTime }: OrderQueryFilters,
  { signal }: Options,
) {
  const params = given({ category, startTime, endTime });
  return readData(orderStatsSchema, apiClient.get('/orders/stats', { params, signal }));
}

export const fetchOrderLogistics = (id: string, { signal }: Options) =>
  readData(orderLogisticsSchema, apiClient.get(apiPath`/orders/${id}/logistics`, { signal }));

export const changeOrder = (id: string, kind: 'cancel' | 'confirm') =>
  done(apiClient.post(apiPath`/orders/${id}/${kind}`));

const LOOK_UP_MS = 5000;

/**
 * After a lost answer, the order itself tells whether the change was made. Null when it cannot be
 * read.
 */
export async function readOrderStatus(orderId: string): Promise<string | null> {
  try {
    const answer = apiClient.get(apiPath`/orders/${orderId}`, { timeoutMs: LOOK_UP_MS });
    return (await readData(z.object({ status: z.string() }), answer)).status;
  } catch {
    return null;
  }
}
