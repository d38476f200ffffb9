/*
 * Shows the ongoing topics that have a picture in a masonry grid that loads page after page. Pages
 * are joined and then filtered here, so a page can arrive without adding a tile; the count of
 * ongoing topics in the newest one goes to useFetchUntilVisible for that reason. The state of the
 * query decides what stands in an empty grid.
 */
import { useLingui } from '@lingui/react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { useFetchUntilVisible } from '@/data/paging';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_CONTAINER_INSET,
  GALLERY_MASONRY_GAP,
  resolveGalleryGridColumnCount,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import { hasNonEmptyMediaUri } from '@/features/gallery/masonry/media-guards';
import { SkeletonColumns } from '@/features/gallery/masonry/skeleton-columns';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';

import { GalleryHomeEmpty, GalleryHomeError } from './home-states';
import { TopicListCard } from './topic-list-card';
import { useGalleryFeatures } from './queries';
import type { GalleryFeatureSummary } from './schema';

/**
 * Serves both the tiles and the count for the newest page, so the two agree on which topics have
 * ended.
 */
const isOngoing = ({ phase }: GalleryFeatureSummary) => phase === 'ongoing';

export function AllTopicsScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // Follows the window, so turning the device can change the number of columns.
  const numColumns = resolveGalleryGridColumnCount(width);

  const query = useGalleryFeatures();
  const pages = query.data?.pages;
  const topics = joinPages(pages, itemsOf).filter(
    (topic) => isOngoing(topic) && hasNonEmptyMediaUri(topic.image),
  );
  // Older topics have ended; a page of nothing but those brings no tile that could be scrolled to.
  const newest = pages?.at(-1)?.items.filter(isOngoing).length ?? 0;
  // A newest page of 20 ended topics gives 0 here, and so does a query that has no pages yet. The
  // result holds back the empty message further down.
  const isSearching = useFetchUntilVisible(newest, query);

  const view = queryView(query);

  const { data, listKey, listProps } = useCardMasonryList({
    items: topics,
    numColumns,
    // The id tells tiles apart, while the route below takes the topic's key; the two are not
    // interchangeable.
    getItemKey: ({ id }) => id,
    streamKey: 'all-topics',
    pagination: query,
  });
  const open = ({ key }: GalleryFeatureSummary) =>
    navigation.push({ pathname: '/gallery/community/[key]', params: { key } });

  // The order of the tests for an empty grid matters. Loading comes first, or the test for
  // anything but 'ready' would show it as an error. While a search runs or more pages exist,
  // nothing is shown, since a tile may still come; only after that is the grid called empty. A
  // changed listKey mounts the list anew.
  return (
    <Page barTestID="all-topics-app-bar" title={_('aP285U' /* Featured topics */)}>
      <FlashList
        key={`featured-topic-grid-${listKey}`}
        {...listProps}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        data={data}
        ListEmptyComponent={
          view === 'loading' ? (
            <AllTopicsSkeleton columnCount={numColumns} />
          ) : view !== 'ready' ? (
            <GalleryHomeError onRetry={query.refetch} />
          ) : isSearching || query.hasNextPage ? null : (
            <GalleryHomeEmpty />
          )
        }
        ListFooterComponent={<ListFooter query={query} />}
        renderItem={({ item, index }) => (
          <View style={styles.cell} testID={`featured-topic-cell-${item.id}`}>
            <TopicListCard feature={item} index={index} onPress={() => open(item)} />
          </View>
        )}
        testID="featured-topic-grid"
      />
    </Page>
  );
}

/**
 * Numbers the cards row by row for their test ids: with 2 columns, row 1 and column 0 give card 2.
 */
function AllTopicsSkeleton({ columnCount }: { columnCount: number }) {
  return (
    <SkeletonPulseGroup testID="featured-topics-skeleton">
      <SkeletonColumns
        columnCount={columnCount}
        renderCard={(row, column) => (
          <View key={row} style={styles.gap}>
            <Skeleton
              className="aspect-square w-full rounded-media"
              testID={`featured-topics-skeleton-card-${row * columnCount + column}`}
            />
          </View>
        )}
      />
    </SkeletonPulseGroup>
  );
}

/**
 * The placeholders take the same gap below them as the real cells, which keeps the vertical
 * spacing equal when the topics replace them.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET, paddingTop: 8 },
  cell: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingBottom: GALLERY_MASONRY_GAP },
  gap: { paddingBottom: GALLERY_MASONRY_GAP },
});
