/*
 * Reads orders from the server: the pages of a tab, a single order, the counts and the delivery.
 * The queries take their keys from `orderKeys`, whose shorter keys are prefixes of the longer
 * ones, so that a write can refresh a whole family at once. Reading a single order also passes it
 * to `tellLists`, with the keys of the lists and the counts.
 */
import { useQuery } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { tellLists } from '@/data/tell-lists';
import { readApiFailure } from '@/lib/api-errors';
import { mayTryAgain, retryUnlessGone } from '@/lib/query-client';

import {
  fetchOrder,
  fetchOrderLogistics,
  fetchOrderPage,
  fetchOrderStats,
  type OrderQueryFilters,
} from './api';
import { nextOffset, type Order } from './schema';
import { type OrderTab, TAB_STATUS_FILTER } from './statuses';

export const orderKeys = {
  all: queryScopes.orders,
  lists: () => queryScopes.orderLists,
  // Filters and status belong to the key, so that each combination keeps its own pages.
  list: (tab: OrderTab, filters?: OrderQueryFilters, status?: string) =>
    [...queryScopes.orderLists, tab, filters, status] as const,
  details: () => ['orders', 'detail'] as const,
  detail: (id: string) => ['orders', 'detail', id] as const,
  logistics: (id: string) => ['orders', 'logistics', id] as const,
  statsRoot: () => queryScopes.orderStats,
  stats: (filters?: OrderQueryFilters) => [...queryScopes.orderStats, filters] as const,
};

/** Asked again, the server would say the same. */
const isFinal = (error: unknown) => {
  const { status } = readApiFailure(error);
  // So 404 is final, and 429 too, but not 500 or a failure without a status.
  return status !== null && status >= 400 && status < 500;
};

export function useOrders(tab: OrderTab, filters?: OrderQueryFilters, enabled = true) {
  const status = TAB_STATUS_FILTER[tab];
  return usePages({
    queryKey: orderKeys.list(tab, filters, status),
    initialPageParam: 0,
    // `status` comes last, so the tab wins over the filters, even with undefined for `all`.
    queryFn: (options) => fetchOrderPage({ ...filters, status }, options),
    getNextPageParam: nextOffset,
    // The count of failures starts at 0, so one repeat at most follows the first failure.
    retry: (failures, error) => failures < 1 && mayTryAgain(failures, error) && !isFinal(error),
    enabled,
  });
}

/** Somebody may pay in an app that is still open, and come back to a page that looks fresh. */
const whenUnpaid = ({ state }: { state: { data?: Order } }) =>
  state.data?.status === 'PENDING' ? 'always' : true;

export const useOrderDetail = (id: string) =>
  useQuery({
    queryKey: orderKeys.detail(id),
    queryFn: async (options) => {
      const lists = orderKeys.lists();
      const order = await fetchOrder(id, options);
      return tellLists(order, 'data', lists, [lists, orderKeys.statsRoot()]);
    },
    refetchOnWindowFocus: whenUnpaid,
    enabled: id !== '',
    retry: retryUnlessGone,
  });

export const useOrderStats = (filters?: OrderQueryFilters) =>
  useQuery({
    queryKey: orderKeys.stats(filters),
    queryFn: (options) => fetchOrderStats(filters ?? {}, options),
  });

/**
 * Nothing is asked until the caller enables it and the id is not empty.
 */
export const useOrderLogistics = (id: string, enabled: boolean) =>
  useQuery({
    queryKey: orderKeys.logistics(id),
    queryFn: (options) => fetchOrderLogistics(id, options),
    enabled: enabled && id !== '',
  });
