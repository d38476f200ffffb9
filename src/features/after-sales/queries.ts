/*
 * Reads after-sales data through React Query, under keys that begin with the user. The hooks share
 * settings that keep nothing once a screen is gone, and stay idle while an id they need is empty.
 * The detail hook also polls while a request is open, and marks the orders as outdated when it has
 * ended.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';

import { nextPageNumber, usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { useIsInFront } from '@/lib/app-in-front';

import { afterSalesApi } from './api';
import { canRetryQuery } from './errors';
import { isEnded } from './labels';
import type { AfterSaleGroup } from './schema';

/**
 * The pause between two fetches of an open request, in milliseconds.
 */
const POLL_MS = 8000;

/** The user comes second, so that all of one user's can be dropped at once. */
export const afterSalesKeys = {
  all: ['after-sales'] as const,
  // Keys match by their beginning, so invalidating this one reaches the options, lists, details
  // and images below it.
  user: (userId: string) => ['after-sales', userId] as const,
  options: (userId: string, orderId: string) =>
    ['after-sales', userId, 'options', orderId] as const,
  lists: (userId: string) => ['after-sales', userId, 'list'] as const,
  // No order and an empty order id both become null, so they share one entry.
  list: (userId: string, group: AfterSaleGroup, orderId?: string) =>
    ['after-sales', userId, 'list', group, orderId || null] as const,
  detail: (userId: string, id: string) => ['after-sales', userId, 'detail', id] as const,
  image: (userId: string, afterSaleId: string, assetId: string, url: string) =>
    ['after-sales', userId, 'image', afterSaleId, assetId, url] as const,
};

/** Nothing is shown from an earlier visit: somebody may be working on the request right now. */
const ALWAYS_FRESH = {
  networkMode: 'always',
  staleTime: 0,
  gcTime: 0,
  retry: canRetryQuery,
  refetchOnMount: 'always',
  refetchOnWindowFocus: true,
  refetchOnReconnect: true,
} as const;

/** Whether the user is looking at the calling screen. */
export function useActiveScreen(): boolean {
  // Both hooks are read before they are combined; joined directly by &&, the second would be
  // skipped at times.
  const isFocused = useIsFocused();
  const isInFront = useIsInFront();
  return isFocused && isInFront;
}

export const useAfterSaleOptions = (userId: string, orderId: string, enabled = true) =>
  useQuery({
    ...ALWAYS_FRESH,
    queryKey: afterSalesKeys.options(userId, orderId),
    queryFn: ({ signal }) => afterSalesApi.options(userId, orderId, signal),
    enabled: enabled && userId !== '' && orderId !== '',
  });

export const useAfterSales = (
  userId: string,
  group: AfterSaleGroup,
  orderId?: string,
  enabled = true,
) =>
  usePages({
    ...ALWAYS_FRESH,
    queryKey: afterSalesKeys.list(userId, group, orderId),
    initialPageParam: 1,
    queryFn: ({ pageParam, signal }) =>
      afterSalesApi.list(userId, { page: pageParam, group, orderId }, signal),
    getNextPageParam: nextPageNumber,
    enabled: enabled && userId !== '',
  });

export function useAfterSaleDetail(userId: string, id: string, active: boolean) {
  const queryClient = useQueryClient();
  const detail = useQuery({
    ...ALWAYS_FRESH,
    queryKey: afterSalesKeys.detail(userId, id),
    queryFn: ({ signal }) => afterSalesApi.detail(userId, id, signal),
    enabled: active && userId !== '' && id !== '',
    // Worked out anew from the latest state. An ended request or a failed fetch stops the polling;
    // after a failure it resumes once another fetch, such as one on returning to the app,
    // succeeds.
    refetchInterval: ({ state: { data, error } }) =>
      active && data && !isEnded(data.status) && !error ? POLL_MS : false,
  });
  // The order has changed with it, and its page may lie below.
  const hasEnded = detail.data !== undefined && isEnded(detail.data.status);
  // Depends on the flag and not on the data, so further fetches of an ended request do not
  // invalidate the orders again. Opening one that has already ended does so once.
  useEffect(() => {
    if (hasEnded) void queryClient.invalidateQueries({ queryKey: queryScopes.orders });
  }, [hasEnded, queryClient]);
  return detail;
}
