import {
  infiniteQueryOptions,
  type QueryKey,
  type UseInfiniteQueryResult,
} from '@tanstack/react-query';
import type { z } from 'zod';

import { galleryGet, readAnswer } from './gallery-api';

type CursorPage = { nextCursor?: string | null };

/** A list that the server sends in pages, each of which names where the next one begins. */
export function cursorPages<Key extends QueryKey, Schema extends z.ZodType<CursorPage>>({
  queryKey,
  path,
  params,
  page,
  enabled,
  onPage,
}: {
  queryKey: Key;
  /** Built when the list is asked for, since an id may still be missing before. */
  path: () => string;
  params?: () => Record<string, string>;
  page: Schema;
  enabled?: boolean;
  onPage?: (page: z.output<Schema>) => void;
}) {
  return infiniteQueryOptions({
    queryKey,
    enabled,
    initialPageParam: null as string | null,
    queryFn: async ({ pageParam }) => {
      const query = pageParam ? { ...params?.(), cursor: pageParam } : params?.();
      const answer = readAnswer(page, await galleryGet(path(), query));
      onPage?.(answer);
      return answer;
    },
    getNextPageParam: ({ nextCursor }: z.output<Schema>) => nextCursor || null,
  });
}

type Pages = Pick<UseInfiniteQueryResult, 'fetchNextPage' | 'hasNextPage' | 'isFetching'>;

/**
 * For the end of a list: loads the next page, unless anything of the list is on its way, because a
 * refresh would be broken off. Its `false` tells the list to ask again. It is made anew with each
 * drawing, since a component follows only those states of a query that it reads while it draws.
 */
export const pageLoader =
  ({ fetchNextPage, hasNextPage, isFetching }: Pages) =>
  () =>
    hasNextPage && !isFetching && fetchNextPage({ cancelRefetch: false });
