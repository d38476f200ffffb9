import {
  infiniteQueryOptions,
  type QueryKey,
  useInfiniteQuery,
  type UseInfiniteQueryResult,
} from '@tanstack/react-query';
import { useEffect } from 'react';
import { useShallow } from 'zustand/react/shallow';

import { queryView } from '@/lib/query-view';

/**
 * A list that the server sends in pages, each of which names where the next one begins. That is
 * handed to `fetchPage` as one more parameter of the request, for all but the first page.
 */
export const cursorPages = <Key extends QueryKey, Page extends { nextCursor?: string | null }>({
  queryKey,
  fetchPage,
  enabled,
}: {
  queryKey: Key;
  fetchPage: (from?: { cursor: string }) => Promise<Page>;
  enabled?: boolean;
}) =>
  infiniteQueryOptions({
    queryKey,
    enabled,
    initialPageParam: null as string | null,
    queryFn: ({ pageParam }) => fetchPage(pageParam ? { cursor: pageParam } : undefined),
    getNextPageParam: ({ nextCursor }: Page) => nextCursor || null,
  });

const useSameObject = <Value>(value: Value): Value => useShallow((one: Value) => one)(value);

/**
 * `useInfiniteQuery`, but its result stays the same object until something in it changes. The
 * library makes another one at each render, and with it every list would be drawn again.
 */
export const usePages = ((options: Parameters<typeof useInfiniteQuery>[0]) =>
  useSameObject(useInfiniteQuery(options))) as typeof useInfiniteQuery;

type NumberedPage = { page: number; pageSize: number; total: number };

/** For lists whose pages are numbered from 1. The numbers that the server tells decide. */
export const nextPageNumber = ({ page, pageSize, total }: NumberedPage): number | undefined =>
  page * pageSize < total ? page + 1 : undefined;

type Pages = Pick<UseInfiniteQueryResult, 'hasNextPage' | 'isFetching'> & {
  fetchNextPage: (options: { cancelRefetch: boolean }) => unknown;
};

/**
 * For the end of a list: loads the next page, unless anything of the list is on its way, because a
 * refresh would be broken off. Its `false` tells the list to ask again.
 */
export const pageLoader =
  ({ fetchNextPage, hasNextPage, isFetching }: Pages) =>
  () =>
    hasNextPage && !isFetching && fetchNextPage({ cancelRefetch: false });

/**
 * A list without items never reports its end. So while everything that came was left out, this asks
 * for the next page. True as long as something may still turn up: the list is loading, not empty.
 */
export function useFetchUntilVisible(
  visibleCount: number,
  query: Pages & Pick<UseInfiniteQueryResult, 'isFetchNextPageError'>,
  enabled = true,
): boolean {
  const isSearching = visibleCount === 0 && query.hasNextPage && !query.isFetchNextPageError;
  const loadNextPage = pageLoader(query);
  useEffect(() => {
    if (isSearching && enabled) void loadNextPage();
  });
  return isSearching;
}

type ListQuery = Parameters<typeof useFetchUntilVisible>[1] &
  Parameters<typeof queryView>[0] & { refetch: () => unknown };

export type EmptyList = {
  state: 'loading' | 'failed' | 'empty';
  /** Reads what has failed: the list, or only its next page. */
  retry: () => unknown;
};

/** Why a list has nothing to show, once it has looked for it on all pages. */
export function useEmptyList(visibleCount: number, query: ListQuery, enabled?: boolean): EmptyList {
  const isSearching = useFetchUntilVisible(visibleCount, query, enabled);
  const view = queryView(query);
  if (view !== 'ready') {
    return { state: view === 'loading' ? 'loading' : 'failed', retry: query.refetch };
  }
  const state = isSearching ? 'loading' : query.isFetchNextPageError ? 'failed' : 'empty';
  return { state, retry: pageLoader(query) };
}
