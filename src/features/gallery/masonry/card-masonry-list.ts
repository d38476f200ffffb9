import { useState } from 'react';

import { createListPlace, type ListPlace, type ListProps } from '@/components/ui/list';
import {
  LAYOUT_BREAKPOINTS,
  SCREEN_CONTENT_HORIZONTAL_INSET,
  SPACING_TOKENS,
} from '@/components/ui/tokens';
import { pageLoader } from '@/data/paging';
import { withoutRepeats } from '@/lib/joined-pages';

/** Between neighbouring cards. Each cell holds half of it on both sides, the list the rest. */
export const GALLERY_MASONRY_GAP = SPACING_TOKENS.gridGap;
export const GALLERY_MASONRY_CELL_INSET = GALLERY_MASONRY_GAP / 2;
export const GALLERY_MASONRY_CONTAINER_INSET =
  SCREEN_CONTENT_HORIZONTAL_INSET - GALLERY_MASONRY_CELL_INSET;

export function resolveGalleryGridColumnCount(width: number): 2 | 3 | 4 {
  if (width >= LAYOUT_BREAKPOINTS.expanded) return 4;
  return width >= LAYOUT_BREAKPOINTS.medium ? 3 : 2;
}

type Pagination = {
  hasNextPage: boolean;
  isFetchingNextPage: boolean;
  /** Also true during a refresh, which a request for the next page would break off. */
  isFetching?: boolean;
  fetchNextPage: () => unknown;
  /** With false, loading more waits, as on a page that is not in front. */
  enabled?: boolean;
};

export type CardMasonryInput<Item> = {
  /** All that has been loaded, in the order of display. */
  items: readonly Item[];
  numColumns: number;
  getItemKey: (item: Item, index: number) => string;
  /** Cells are reused only between items of one type. */
  getItemType?: (item: Item, index: number, extraData?: unknown) => string | number | undefined;
  pagination?: Pagination;
  /** Names what the items belong to, such as a category or a query. */
  streamKey?: unknown;
  /** Lets the list even out its columns. */
  allowItemReordering?: boolean;
  masonry?: boolean;
};

/** What a grid of cards gives to its list. */
export function useCardMasonryList<Item>({
  items,
  getItemKey,
  getItemType,
  pagination,
  streamKey = null,
  allowItemReordering = false,
  masonry = true,
  ...input
}: CardMasonryInput<Item>) {
  const numColumns = Math.max(1, Math.trunc(input.numColumns));
  // Another category or query has requests of its own: one that is still under way for the last one
  // must not hold them up.
  const [stream, setStream] = useState(() => newStream(streamKey));
  if (!Object.is(stream.key, streamKey)) setStream(newStream(streamKey));

  const listProps: Partial<ListProps<Item>> = {
    masonry,
    numColumns,
    keyExtractor: getItemKey,
    ...(getItemType && {
      getItemType: (item, index, extraData) => getItemType(item, index, extraData) ?? 0,
    }),
    optimizeItemArrangement: allowItemReordering,
    place: stream.place,
    ...(pagination && { onEndReached: () => loadNextPage(pagination, stream) }),
    onEndReachedThreshold: 0.4,
  };
  return {
    data: withoutRepeats(items, getItemKey),
    /** The list cannot change its number of columns, so this key mounts a new one. */
    listKey: `card-masonry-${masonry ? 'on' : 'off'}-${numColumns}`,
    listProps,
  };
}

type Stream = { key: unknown; isLoading: boolean; place: ListPlace };

const newStream = (key: unknown): Stream => ({
  key,
  isLoading: false,
  place: createListPlace(),
});

/** False means "not now": the list then asks again by itself. */
function loadNextPage(pagination: Pagination, stream: Stream): boolean {
  if (pagination.enabled === false || stream.isLoading) return false;
  const { isFetchingNextPage, isFetching = isFetchingNextPage } = pagination;
  const nextPage = pageLoader({ ...pagination, isFetching })();
  if (nextPage === false) return false;
  stream.isLoading = true;
  const end = () => {
    stream.isLoading = false;
  };
  // A failure is shown by whoever holds the query.
  Promise.resolve(nextPage).then(end, end);
  return true;
}
