import { infiniteQueryOptions, queryOptions, useQuery } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { useUntilAnswered } from '@/data/until-answered';
import { retryUnlessGone } from '@/lib/query-client';

import { priceOrNull } from '../data/queries';
import { fetchManagedProduct, fetchOwnProducts } from './api';
import type { ManagedProductStatus } from './schema';
import { type ProductManageTab, TAB_STATUS_FILTER } from './tabs';

export type ProductFilters = { status?: ManagedProductStatus };

export const productManageKeys = {
  all: queryScopes.productManage,
  lists: () => [...productManageKeys.all, 'list'] as const,
  list: (tab: ProductManageTab, filters?: ProductFilters, status?: ManagedProductStatus) =>
    [...productManageKeys.lists(), tab, filters, status] as const,
  details: () => [...productManageKeys.all, 'detail'] as const,
  detail: (id: string) => [...productManageKeys.details(), id] as const,
};
export const creatorProductKeys = {
  all: queryScopes.creatorProducts,
  lists: () => [...creatorProductKeys.all, 'list'] as const,
};

/** In its envelope. Everybody who reads the product as its creator shares this one entry. */
export const managedProductQuery = (id: string) =>
  queryOptions({
    queryKey: productManageKeys.detail(id),
    queryFn: async () => ({ data: await fetchManagedProduct(id) }),
    retry: retryUnlessGone,
  });

/** For whoever adds to them. Under a key of its own, because no edit that is not saved yet counts. */
export const managedImages = (id: string) => ({
  queryKey: [...productManageKeys.lists(), id, 'images'],
  queryFn: async () => (await fetchManagedProduct(id)).images,
});

export const useManagedProduct = (id: string | null | undefined) =>
  useQuery({
    ...managedProductQuery(id ?? ''),
    select: ({ data }) => data,
    enabled: Boolean(id),
  });

export const useCreatorWholesaleUnitPrice = (id: string | null | undefined, enabled = true) =>
  useQuery({
    ...managedProductQuery(id ?? ''),
    select: ({ data }) => priceOrNull(data.permissions.wholesalePrice),
    enabled: enabled && Boolean(id),
  });

const STALE_AFTER_MS = 30_000;

/** One's own products of a status, or all of them. */
const ownProducts = <Key extends readonly unknown[]>(
  queryKey: Key,
  wanted?: ManagedProductStatus,
) =>
  infiniteQueryOptions({
    queryKey,
    initialPageParam: 1,
    queryFn: ({ pageParam }) => fetchOwnProducts(pageParam, wanted),
    getNextPageParam: ({ pagination: { page, totalPages } }) =>
      page < totalPages ? page + 1 : undefined,
    staleTime: STALE_AFTER_MS,
  });

/** The first page of them all. */
export const newestOwnProducts = {
  queryKey: [...productManageKeys.lists(), 'newest'],
  queryFn: () => fetchOwnProducts(1),
};

/** For the profile. */
export const useCreatorProducts = (enabled = true) =>
  useUntilAnswered(usePages({ ...ownProducts(creatorProductKeys.lists()), enabled }));

/** For the list in which creators manage them. A filter's status goes before the tab's. */
export function useManageProducts(tab: ProductManageTab, filters?: ProductFilters, enabled = true) {
  const wanted = filters?.status ?? TAB_STATUS_FILTER[tab];
  return usePages({
    ...ownProducts(productManageKeys.list(tab, filters, wanted), wanted),
    enabled,
  });
}
