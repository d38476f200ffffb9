/*
 * Loads the signed-in creator's products page by page, for the profile and for the managing list.
 * Both hooks go through one query builder and differ in the cache key and in whether a status is
 * sent. The managing list keeps its entries under the keys of the managed products, so
 * invalidating those refreshes it but not the profile.
 */
import { infiniteQueryOptions, useInfiniteQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { queryScopes } from '@/data/query-scopes';
import { checkData } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { useUntilAnswered } from '@/data/until-answered';
import { apiClient } from '@/lib/api-client';

import { priceSummarySchema } from './card-price';
import {
  type ManagedProductStatus,
  type ProductFilters,
  productManageKeys,
  type ProductManageTab,
  TAB_STATUS_FILTER,
} from './managed-product';
import { imageSchema } from './schema';

export const creatorProductKeys = {
  all: queryScopes.creatorProducts,
  lists: () => [...creatorProductKeys.all, 'list'] as const,
};

const soldCount = z.number().nullish().catch(null);
const ownProductSchema = z.object({
  id: z.string(),
  title: z.string().catch(''),
  status: z.string().nullish().catch(null),
  price: z.number().catch(0),
  priceSummary: priceSummarySchema,
  images: listOf(imageSchema).catch([]),
  salesCount: soldCount,
  skus: listOf(z.object({ salesCount: soldCount })).catch([]),
  _count: z.object({ skus: z.number() }).nullish().catch(null),
  /** The names of the colours, separated by commas. */
  color: text,
});
/** A row of the lists of one's own products. */
export type OwnProduct = z.infer<typeof ownProductSchema>;

/**
 * The pagination has no fallback, unlike most fields of a row: the next page is worked out from
 * it, so a page without it fails.
 */
const ownProductPageSchema = z.object({
  data: listOf(ownProductSchema),
  pagination: z.object({ page: z.number(), totalPages: z.number() }),
});

export const PAGE_SIZE = 10;
/**
 * Within these 30 seconds, opening a list again shows the cached pages without a new request.
 */
const STALE_AFTER_MS = 30_000;

/** One's own products of a status, or all of them, page by page. */
const ownProducts = <Key extends readonly unknown[]>(
  queryKey: Key,
  wanted?: ManagedProductStatus,
) =>
  infiniteQueryOptions({
    queryKey,
    initialPageParam: 1,
    queryFn: async ({ pageParam }) => {
      const page = { page: String(pageParam), pageSize: String(PAGE_SIZE) };
      const params = wanted ? { ...page, status: wanted } : page;
      return checkData(ownProductPageSchema, await apiClient.get('/creator/products', { params }));
    },
    // Page 2 of 3 leads to 3. Page 3 of 3 gives undefined, which tells the library that there is
    // no further page, and so does a total of 0.
    getNextPageParam: ({ pagination: { page, totalPages } }) =>
      page < totalPages ? page + 1 : undefined,
    staleTime: STALE_AFTER_MS,
  });

/** For the profile. */
export const useCreatorProducts = (enabled = true) =>
  useUntilAnswered(useInfiniteQuery({ ...ownProducts(creatorProductKeys.lists()), enabled }));

/** For the list in which creators manage them. A filter's status goes before the tab's. */
export function useManageProducts(tab: ProductManageTab, filters?: ProductFilters, enabled = true) {
  // This goes into both the key and the request, so answers for different statuses cannot end up
  // in one entry.
  const wanted = filters?.status ?? TAB_STATUS_FILTER[tab];
  return useInfiniteQuery({
    ...ownProducts(productManageKeys.list(tab, filters, wanted), wanted),
    enabled,
  });
}
