/*
 * Shows one community, found by the route's key, as a two-column masonry grid of works and
 * templates under a header. One query brings the feature itself and another its paged items; the
 * screen waits for both, then shows either an error view or the grid. Loaded pages are flattened,
 * filtered down to items that can be drawn, and passed through the masonry hook to FlashList,
 * which renders each through FeatureItemCard. Hooks run before the early returns, since React
 * needs the same hooks in the same order on each render.
 */
import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { StackIcon } from 'phosphor-react-native/src/icons/Stack';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { ASPECT_RATIOS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useFetchUntilVisible } from '@/data/paging';
import { useGalleryFeature, useGalleryFeatureItems } from '@/features/gallery/feeds/queries';
import type { GalleryFeatureItem } from '@/features/gallery/feeds/schema';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_CONTAINER_INSET,
  GALLERY_MASONRY_GAP,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import {
  GalleryMasonryWorkCard,
  galleryRatioToAspectRatio,
} from '@/features/gallery/masonry/gallery-masonry-work-card';
import {
  hasNonEmptyMediaUri,
  hasPositiveAspectRatio,
} from '@/features/gallery/masonry/media-guards';
import { isApiErrorCode } from '@/lib/api-errors';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

import { CommunityBar, CommunityHeader } from './community-header';
import { CommunitySkeleton } from './community-skeleton';
import { GalleryTemplateCard } from './gallery-template-card';

/**
 * Works and templates have separate ids that may coincide, so the type goes in front: work 7
 * becomes "work-7" and template 7 "template-7".
 */
const itemKey = (item: GalleryFeatureItem) =>
  item.type === 'work' ? `work-${item.work.id}` : `template-${item.template.id}`;

/** What has no picture or no proportions cannot stand in the grid. */
const hasFeatureItemMedia = (item: GalleryFeatureItem) =>
  item.type === 'work'
    ? hasNonEmptyMediaUri(item.work.image) && hasPositiveAspectRatio(item.work.ratio)
    : hasNonEmptyMediaUri(item.template.cover);

export function CommunityScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const navigation = useGuardedNavigation();
  const { top, bottom } = useSafeAreaInsets();
  // A missing key becomes an empty string, and paging is then switched off through enabled below.
  const { key = '' } = useRouteParams();

  const feature = useGalleryFeature(key);
  const list = useGalleryFeatureItems(key);
  const pages = list.data?.pages;
  // Filtering happens after all loaded pages are joined, so a page of 20 items may add fewer than
  // 20 cards, or none.
  const visible = (pages ?? []).flatMap(({ items }) => items).filter(hasFeatureItemMedia);
  // Gets the count after filtering, not the count loaded: pages whose items were all dropped would
  // otherwise look like an empty community. While it is true, the empty text is held back.
  const isSearching = useFetchUntilVisible(visible.length, list);
  const { data, listKey, listProps } = useCardMasonryList({
    items: visible,
    numColumns: 2,
    getItemKey: itemKey,
    // Works and templates render different card trees, so the list is told which kind each item
    // is.
    getItemType: ({ type }) => type,
    streamKey: key,
    pagination: { ...list, enabled: key !== '' },
  });
  // Starts both requests at once and stays pending until both are done, so pull to refresh covers
  // the header as well as the grid. The error view's retry uses it too.
  const refresh = () => Promise.all([feature.refetch(), list.refetch()]);

  // One query still loading is enough to keep the skeleton, so the header never appears without
  // its list.
  const views = [queryView(feature), queryView(list)];
  if (views.includes('loading')) return <CommunitySkeleton />;
  // A feature error leads here even if older data is at hand. The list counts only when it has no
  // pages at all: if a later page fails, the cards already loaded stay and ListFooter gets the
  // query.
  if (!feature.data || feature.isError || !pages) {
    // Only the feature's own error can mean that the topic is gone. Then a retry would not help,
    // so the way out is the topics page, put in place of this one in the history; other failures
    // offer a retry.
    const isGone = isApiErrorCode(feature.error, 'NOT_FOUND');
    return (
      <View className="flex-1 bg-background" style={{ paddingTop: top }}>
        <View style={styles.bar}>
          <CommunityBar onBack={router.back} />
        </View>
        {isGone ? (
          <EmptyState icon={StackIcon} title={_('TWsRMU' /* This topic no longer exists */)}>
            <PillAction onPress={() => navigation.replace('/gallery/topics')}>
              {_('aP285U' /* Featured topics */)}
            </PillAction>
          </EmptyState>
        ) : (
          <LoadError onRetry={refresh} title={_('ACUvQ3' /* Loading failed */)} />
        )}
      </View>
    );
  }
  // A new listKey makes React mount a fresh list. The props written after listProps win over any
  // of the same name inside it, so their order matters.
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <FlashList
        key={listKey}
        {...listProps}
        alwaysBounceVertical
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        data={data}
        ListEmptyComponent={
          isSearching ? null : (
            <Typography align="center" className="py-16" color="muted">
              {_('F26VHH' /* No content yet */)}
            </Typography>
          )
        }
        ListFooterComponent={<ListFooter query={list} />}
        ListHeaderComponent={<CommunityHeader feature={feature.data} onBack={router.back} />}
        refreshControl={
          <AsyncRefreshControl onRefresh={refresh} testID="community-refresh-control" />
        }
        renderItem={renderItem}
        testID="community-work-list"
      />
    </View>
  );
}

/**
 * Kept outside the component so that the list gets the same function on each render.
 */
const renderItem = ({ item }: { item: GalleryFeatureItem }) => <FeatureItemCard item={item} />;

function FeatureItemCard({ item }: { item: GalleryFeatureItem }) {
  const navigation = useGuardedNavigation();
  if (item.type === 'work') {
    const { work } = item;
    // The grid needs a numeric ratio, so the work's own ratio is converted and passed on beside
    // its other fields.
    const aspectRatio = galleryRatioToAspectRatio(work.ratio);
    return (
      <View style={styles.cell} testID={`community-work-cell-${work.id}`}>
        <GalleryMasonryWorkCard work={{ ...work, image: work.image ?? '', aspectRatio }} />
      </View>
    );
  }
  const { id, title, cover, coverWidth, coverHeight, defaultAspectRatio } = item.template;
  // Used by the card only when the cover's width and height are not usable.
  const fallbackAspectRatio = parseAspectRatio(defaultAspectRatio);
  return (
    <View style={styles.cell} testID={`community-template-cell-${id}`}>
      <GalleryTemplateCard
        onPress={() => navigation.push({ pathname: '/gallery/template/[id]', params: { id } })}
        template={{ id, title, cover: cover ?? '', coverWidth, coverHeight, fallbackAspectRatio }}
      />
    </View>
  );
}

/** "3:4" as a number; square for anything else. */
function parseAspectRatio(text: string | null | undefined): number {
  // "3:4" gives 3 and 4, so 0.75. "3" leaves height at 0, and "a:b" gives NaN twice; neither
  // passes the test for being above zero, so both end as square. Parts after the second are
  // ignored.
  const [width = 0, height = 0] = (text ?? '').split(':').map(Number);
  return width > 0 && height > 0 ? width / height : ASPECT_RATIOS.square;
}

/**
 * The error view's bar has no list container around it, so it adds the two insets that the header
 * gets from container and strip. That keeps the arrow at the same distance from the edge.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET },
  bar: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET + GALLERY_MASONRY_CELL_INSET },
  cell: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingBottom: GALLERY_MASONRY_GAP },
});
