import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Spinner } from '@/components/ui/spinner';
import type { EmptyList } from '@/data/paging';
import {
  GALLERY_MASONRY_CONTAINER_INSET,
  resolveGalleryGridColumnCount,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';

import type { CollapsiblePageScroll } from '../scroll/collapsible-page-scroll';
import { CollapsingList } from '../scroll/collapsing-list';

/** What both pages of an author have in common. */
export type AuthorPage = {
  width: number;
  contentTopInset: number;
  contentMinHeight: number;
  onRefresh: () => unknown;
};

type AuthorGridProps<Item> = {
  page: AuthorPage;
  scroll: CollapsiblePageScroll;
  items: Item[];
  query: UseInfiniteQueryResult;
  emptyList: EmptyList;
  renderItem: (item: Item) => ReactElement;
  empty: ReactElement;
  testID: string;
};

/** A page of cards, each as high as its picture, that scrolls the author's header away. */
export function AuthorGrid<Item extends { id: string }>({
  page: { width, contentTopInset, contentMinHeight, onRefresh },
  scroll,
  items,
  query,
  emptyList,
  renderItem,
  empty,
  testID,
}: AuthorGridProps<Item>) {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const { attach, onScroll, onScrollableReady } = scroll;
  const { data, listKey, listProps } = useCardMasonryList({
    items,
    numColumns: resolveGalleryGridColumnCount(width),
    getItemKey: ({ id }) => id,
    pagination: query,
  });
  return (
    <CollapsingList
      key={listKey}
      ref={attach}
      {...listProps}
      // The page under the header has its place already.
      place={undefined}
      ListEmptyComponent={
        emptyList.state === 'loading' ? (
          <View className="items-center py-14">
            <Spinner />
          </View>
        ) : (
          // The page is taller than the screen, so its middle would be too far down.
          <View>
            {emptyList.state === 'empty' ? (
              empty
            ) : (
              <LoadError
                onRetry={emptyList.retry}
                title={_('92DSh3' /* Failed to load creator profile */)}
              />
            )}
          </View>
        )
      }
      ListFooterComponent={<ListFooter isEmpty={data.length === 0} query={query} />}
      contentContainerStyle={{
        paddingTop: contentTopInset,
        paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET,
        paddingBottom: bottom + 24,
        minHeight: contentMinHeight,
      }}
      data={data}
      onLoad={onScrollableReady}
      onScroll={onScroll}
      refreshControl={
        <AsyncRefreshControl onRefresh={onRefresh} progressViewOffset={contentTopInset} />
      }
      renderItem={({ item }) => renderItem(item)}
      showsVerticalScrollIndicator={false}
      testID={testID}
    />
  );
}
