import { useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { queryScopes } from '@/data/query-scopes';
import { checkData, readData } from '@/data/read-data';
import { tellLists } from '@/data/tell-lists';
import { apiClient } from '@/lib/api-client';
import { readApiFailure } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { mayTryAgain, retryUnlessGone } from '@/lib/query-client';

import {
  nextOffset,
  type Order,
  orderListPageSchema,
  orderLogisticsSchema,
  orderSchema,
  orderStatsSchema,
} from './schema';
import { type OrderTab, PAGE_SIZE, TAB_STATUS_FILTER } from './statuses';

/** Bounds of the time of ordering, in milliseconds, and the key of a category. */
export type OrderQueryFilters = { category?: string; startTime?: string; endTime?: string };

export const orderKeys = {
  all: queryScopes.orders,
  lists: () => queryScopes.orderLists,
  list: (tab: OrderTab, filters?: OrderQueryFilters, status?: string) =>
    [...queryScopes.orderLists, tab, filters, status] as const,
  details: () => ['orders', 'detail'] as const,
  detail: (id: string) => ['orders', 'detail', id] as const,
  logistics: (id: string) => ['orders', 'logistics', id] as const,
  statsRoot: () => queryScopes.orderStats,
  stats: (filters?: OrderQueryFilters) => [...queryScopes.orderStats, filters] as const,
};

const given = (params: Record<string, string | undefined>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(params).filter((entry): entry is [string, string] => Boolean(entry[1])),
  );

const isRefusal = (error: unknown) => {
  const { status } = readApiFailure(error);
  return status !== null && status >= 400 && status < 500;
};

export function useOrders(tab: OrderTab, filters?: OrderQueryFilters, enabled = true) {
  const status = TAB_STATUS_FILTER[tab];
  return useInfiniteQuery({
    queryKey: orderKeys.list(tab, filters, status),
    initialPageParam: 0,
    queryFn: async ({ pageParam, signal }) => {
      const { category, startTime, endTime } = filters ?? {};
      const page = { offset: String(pageParam), limit: String(PAGE_SIZE) };
      const params = given({ ...page, status, category, startTime, endTime });
      return checkData(orderListPageSchema, await apiClient.get('/orders', { params, signal }));
    },
    getNextPageParam: nextOffset,
    retry: (failures, error) => failures < 1 && mayTryAgain(failures, error) && !isRefusal(error),
    enabled,
  });
}

/** Somebody may pay in an app that is still open, and come back to a page that looks fresh. */
const whenUnpaid = ({ state }: { state: { data?: Order } }) =>
  state.data?.status === 'PENDING' ? 'always' : true;

export const useOrderDetail = (id: string) =>
  useQuery({
    queryKey: orderKeys.detail(id),
    queryFn: async ({ signal }) => {
      const order = await readData(orderSchema, apiClient.get(apiPath`/orders/${id}`, { signal }));
      const lists = orderKeys.lists();
      return tellLists(order, 'data', lists, [lists, orderKeys.statsRoot()]);
    },
    refetchOnWindowFocus: whenUnpaid,
    enabled: id !== '',
    retry: retryUnlessGone,
  });

export const useOrderStats = (filters?: OrderQueryFilters) =>
  useQuery({
    queryKey: orderKeys.stats(filters),
    queryFn: ({ signal }) => {
      const { category, startTime, endTime } = filters ?? {};
      const params = given({ category, startTime, endTime });
      return readData(orderStatsSchema, apiClient.get('/orders/stats', { params, signal }));
    },
  });

export const useOrderLogistics = (id: string, enabled: boolean) =>
  useQuery({
    queryKey: orderKeys.logistics(id),
    queryFn: ({ signal }) =>
      readData(orderLogisticsSchema, apiClient.get(apiPath`/orders/${id}/logistics`, { signal })),
    enabled: enabled && id !== '',
  });
