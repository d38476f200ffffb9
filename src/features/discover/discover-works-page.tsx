/*
 * Shows works in a masonry list under a bar of categories, fed either by the recommended feed or
 * by the feed of one tag. The selected key leads to a category, the category decides which feed is
 * used, and its pages are joined, filtered to posts with a cover and handed to the masonry hook,
 * which supplies the list props. A category requested through the route takes the same path, after
 * which the parameter is cleared. The active flag reaches both the empty-list logic and the
 * paging.
 */
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { type RefObject, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { NativeGesture } from 'react-native-gesture-handler';

import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { useEmptyList } from '@/data/paging';
import { useGalleryFeed, useGalleryTagFeed } from '@/features/gallery/feeds/queries';
import {
  GALLERY_MASONRY_CONTAINER_INSET,
  resolveGalleryGridColumnCount,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import { PublicPostMasonryCell } from '@/features/gallery/masonry/public-post-masonry-cell';
import { hasGalleryPostCover } from '@/features/gallery/posts/post-display';
import type { GalleryPost } from '@/features/gallery/posts/schema';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { useClearRouteParam } from '@/navigation/route-params';

import { CategoryBar, RECOMMENDED } from './components/category-bar';
import { DiscoverGridSkeleton } from './components/feed-skeletons';
import { useOrderedCategories } from './ordered-categories';

type DiscoverWorksPageProps = {
  /** Whether the pager rests on this page or moves to it. */
  active: boolean;
  /**
   * Created by the parent, which scrolls it on its own account; this page uses it to jump to the
   * top when the category changes.
   */
  listRef: RefObject<FlashListRef<GalleryPost> | null>;
  requestedCategoryKey?: string;
  pagerNativeGesture: NativeGesture;
};

export function DiscoverWorksPage({
  active,
  listRef,
  requestedCategoryKey,
  pagerNativeGesture,
}: DiscoverWorksPageProps) {
  const { _ } = useLingui();
  const columnCount = resolveGalleryGridColumnCount(useWindowDimensions().width);
  // Holds the wanted key, which need not match a known category.
  const [streamKey, setStreamKey] = useState(RECOMMENDED);

  const { categories, categoryQuery, refresh: refreshCategories } = useOrderedCategories();
  // Undefined for a key that is not in the list, for example while categories are still loading.
  // The page then shows the recommended feed and marks RECOMMENDED in the bar, whatever streamKey
  // says.
  const category = categories.find(({ key }) => key === streamKey);

  // Jumps to the top without animation, so the new category does not open at the offset reached in
  // the old one.
  const select = (key: string) => {
    listRef.current?.scrollToOffset(TOP);
    setStreamKey(key);
  };

  // A category asked for from elsewhere is selected once, as soon as it is known.
  const clearParam = useClearRouteParam();
  const isAskedFor = categories.some(({ key }) => key === requestedCategoryKey);
  // Set during render, so React renders again with the new key before it shows the old feed. The
  // comparison ends the cycle: on the next pass both keys are equal and nothing is set.
  if (isAskedFor && streamKey !== requestedCategoryKey) setStreamKey(requestedCategoryKey!);
  // Clearing the parameter frees the choice: as long as it names a known category, the check above
  // puts any other selection back. A key that is not known yet is kept, so it can still take
  // effect once the categories arrive.
  useEffect(() => {
    if (!isAskedFor) return;
    clearParam('category');
    listRef.current?.scrollToOffset(TOP);
  }, [isAskedFor, clearParam, listRef]);

  // Both hooks run on each render, as hooks must. The flag and the possibly undefined name tell
  // them which feed is wanted.
  const recommended = useGalleryFeed('discover', 'hot', !category);
  const tagged = useGalleryTagFeed(category?.name);
  const feed = category ? tagged : recommended;
  // Tag feed items wrap the post in a data field, so they are unwrapped here to give both feeds
  // the same item type.
  const posts = category
    ? joinPages(tagged.data?.pages, ({ items }) => items.map(({ data }) => data))
    : joinPages(recommended.data?.pages, itemsOf);
  // From here on emptiness is judged by what can be drawn: a page of 20 posts without covers
  // counts as 0 items.
  const items = posts.filter(hasGalleryPostCover);
  const { state, retry } = useEmptyList(items.length, feed, active);

  const { data, listKey, listProps } = useCardMasonryList({
    items,
    numColumns: columnCount,
    getItemKey: ({ id }) => id,
    streamKey,
    pagination: { ...feed, enabled: active },
  });

  // Settles once the feed and the categories are both done, and rejects as soon as either one
  // does.
  const refresh = () => Promise.all([feed.refresh(), refreshCategories()]);

  // The masonry skeleton gets the same column count as the list, so the columns stay in place when
  // the works arrive.
  const empty =
    state === 'loading' ? (
      <DiscoverGridSkeleton columnCount={columnCount} />
    ) : state === 'failed' ? (
      <LoadError onRetry={retry} title={_('zplnQi' /* Couldn't load works */)} />
    ) : (
      <EmptyState
        description={_('a9gr60' /* Try another category */)}
        icon={ImagesIcon}
        title={_('Oiu1zR' /* No works yet */)}
      />
    );

  return (
    <FlashList
      key={`discover-work-feed-${listKey}`}
      ref={listRef}
      {...listProps}
      ListEmptyComponent={empty}
      ListFooterComponent={<ListFooter isEmpty={data.length === 0} query={feed} />}
      ListHeaderComponent={
        <View style={styles.header} testID="discover-work-list-header">
          <CategoryBar
            categories={categories}
            isLoading={categoryQuery.isPending}
            onSelect={select}
            pagerNativeGesture={pagerNativeGesture}
            selectedKey={category ? streamKey : RECOMMENDED}
          />
        </View>
      }
      alwaysBounceVertical
      contentContainerStyle={styles.content}
      data={data}
      refreshControl={
        <AsyncRefreshControl onRefresh={refresh} testID="discover-work-refresh-control" />
      }
      renderItem={renderPost}
      testID="discover-work-feed"
    />
  );
}

/**
 * Not animated, because the content changes together with the jump.
 */
const TOP = { offset: 0, animated: false };

/**
 * Kept outside the component so that its identity stays the same from render to render.
 */
const renderPost = ({ item }: { item: GalleryPost }) => <PublicPostMasonryCell post={item} />;

const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET, paddingBottom: 20 },
  // The bar reaches from edge to edge.
  header: {
    marginHorizontal: -GALLERY_MASONRY_CONTAINER_INSET,
    paddingBottom: SPACING_TOKENS.contentGap,
  },
});
