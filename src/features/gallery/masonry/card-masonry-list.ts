import type { FlashListProps } from '@shopify/flash-list';
import { useCallback, useInsertionEffect, useMemo, useRef, useState } from 'react';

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

/** What a grid of cards gives to its list, the same objects as long as they can be. */
export function useCardMasonryList<Item>(input: CardMasonryInput<Item>) {
  const {
    items,
    getItemKey,
    streamKey = null,
    allowItemReordering = false,
    masonry = true,
  } = input;
  const numColumns = Math.max(1, Math.trunc(input.numColumns));
  const hasTypes = input.getItemType !== undefined;
  const hasPages = input.pagination !== undefined;

  // Whoever changes to another category need not wait for a page that the last one still loads.
  const [stream, setStream] = useState(() => newStream(streamKey));
  if (!Object.is(stream.key, streamKey)) setStream(newStream(streamKey));

  // The list can ask for the next page in an effect of its own, and this kind of effect runs first.
  const newest = useRef({ ...input, stream });
  useInsertionEffect(() => {
    newest.current = { ...input, stream };
  });

  const keyExtractor = useCallback(
    (item: Item, index: number) => newest.current.getItemKey(item, index),
    [],
  );
  const itemType = useCallback(
    (item: Item, index: number, extraData?: unknown) =>
      newest.current.getItemType?.(item, index, extraData) ?? 0,
    [],
  );
  /** False means "not now": the list then asks again by itself. */
  const loadNextPage = useCallback(() => {
    const { pagination, stream: current } = newest.current;
    if (!pagination || pagination.enabled === false || current.isLoading) return false;
    const { isFetchingNextPage, isFetching = isFetchingNextPage } = pagination;
    const nextPage = pageLoader({ ...pagination, isFetching })();
    if (nextPage === false) return false;
    current.isLoading = true;
    const end = () => {
      current.isLoading = false;
    };
    // A failure is shown by whoever holds the query.
    Promise.resolve(nextPage).then(end, end);
    return true;
  }, []);

  const listProps = useMemo(
    () =>
      ({
        masonry,
        numColumns,
        keyExtractor,
        ...(hasTypes && { getItemType: itemType }),
        optimizeItemArrangement: allowItemReordering,
        maintainVisibleContentPosition: { disabled: true },
        ...(hasPages && { onEndReached: loadNextPage }),
        onEndReachedThreshold: 0.4,
      }) satisfies Partial<FlashListProps<Item>>,
    [
      masonry,
      numColumns,
      keyExtractor,
      hasTypes,
      itemType,
      allowItemReordering,
      hasPages,
      loadNextPage,
    ],
  );
  return {
    // eslint-disable-next-line react-hooks/exhaustive-deps -- callers write the function anew each time
    data: useMemo(() => withoutRepeats(items, getItemKey), [items]),
    /** A list with another number of columns is another list. */
    listKey: `card-masonry-${masonry ? 'on' : 'off'}-${numColumns}`,
    listProps,
  };
}

const newStream = (key: unknown) => ({ key, isLoading: false });
