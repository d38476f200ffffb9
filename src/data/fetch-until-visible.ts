import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useEffect } from 'react';

type Paging = Pick<
  UseInfiniteQueryResult,
  'fetchNextPage' | 'hasNextPage' | 'isFetching' | 'isFetchNextPageError'
>;

/**
 * A list without items never reports its end. So while everything that came was left out, this asks
 * for the next page. True as long as something may still turn up: the list is loading, not empty.
 */
export function useFetchUntilVisible(visibleCount: number, paging: Paging, enabled = true) {
  const { fetchNextPage, hasNextPage, isFetching, isFetchNextPageError } = paging;
  const isSearching = visibleCount === 0 && hasNextPage && !isFetchNextPageError;
  const isDue = isSearching && enabled && !isFetching;
  useEffect(() => {
    if (isDue) void fetchNextPage({ cancelRefetch: false });
  }, [isDue, fetchNextPage]);
  return isSearching;
}
