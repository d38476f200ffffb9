/*
 * Shows the vertical list of topics on Home, loading further pages as the end comes near. The
 * pages of the query are flattened into rows with unique keys, and each row becomes a
 * FeatureSection. The caller's header and the topics heading sit in the list header, so they
 * scroll along and stay in place in every state. While there are no rows, the header also holds
 * the skeleton, the error or the empty notice.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useLingui } from '@lingui/react';
import type { ReactNode, Ref } from 'react';
import { Pressable, View } from 'react-native';

import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { pageLoader, useEmptyList } from '@/data/paging';
import { GalleryHomeEmpty, GalleryHomeError } from '@/features/topics/home-states';
import { useHomeGalleryFeatures } from '@/features/topics/queries';
import type { GalleryFeatureSummary } from '@/features/topics/schema';
import { useIsIdle } from '@/lib/use-is-idle';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { FeatureSection } from './feature-section';
import { GalleryHomeSkeleton } from './home-skeleton';

type Row = { key: string; feature: GalleryFeatureSummary };

/** A topic can move from one page to the next between two requests, and then shows twice. */
function toRows(features: GalleryFeatureSummary[]): Row[] {
  const seen = new Map<string, number>();
  return features.map((feature) => {
    // Counts how often this id has come up so far, this time included. The ids a, b, a give the
    // keys a, b and a-2: the first keeps its plain id, so a later repeat does not change the key
    // of the row that was there before.
    const times = (seen.get(feature.id) ?? 0) + 1;
    seen.set(feature.id, times);
    return { key: times === 1 ? feature.id : `${feature.id}-${times}`, feature };
  });
}

/**
 * Lets a parent hold a ref to the list without knowing the shape of its rows.
 */
export type HomeFeedRef = FlashListRef<Row>;

type GalleryHomeFeedProps = { ref?: Ref<HomeFeedRef>; listHeader: ReactNode };

export function GalleryHomeFeed({ ref, listHeader }: GalleryHomeFeedProps) {
  const query = useHomeGalleryFeatures();
  // Until this is true, reaching the end of the list asks for nothing, so a short first page does
  // not pull in the next one at once.
  const isIdle = useIsIdle();
  const loadMore = pageLoader(query);
  // There is no data before the first answer, which gives an empty list rather than an error.
  const rows = toRows(query.data?.pages.flatMap(({ items }) => items) ?? []);
  // The state matters only while there are no rows. Once there are some, the header shows none of
  // the three notices, even if a later request fails.
  const { state, retry } = useEmptyList(rows.length, query);
  return (
    <FlashList
      ref={ref}
      bounces={false}
      contentContainerStyle={CONTENT}
      data={rows}
      keyExtractor={({ key }) => key}
      ListFooterComponent={<ListFooter isEmpty={rows.length === 0} query={query} />}
      ListHeaderComponent={
        <>
          {listHeader}
          <TopicsRow />
          {rows.length > 0 ? null : state === 'loading' ? (
            <GalleryHomeSkeleton />
          ) : state === 'failed' ? (
            <GalleryHomeError onRetry={retry} />
          ) : (
            <GalleryHomeEmpty />
          )}
        </>
      }
      onEndReached={() => isIdle && loadMore()}
      onEndReachedThreshold={0.4}
      overScrollMode="never"
      renderItem={renderRow}
      showsVerticalScrollIndicator={false}
    />
  );
}

/**
 * Kept outside the component, like renderRow, so that the list gets the same object at each
 * render.
 */
const CONTENT = { paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET, paddingBottom: 16 };

const renderRow = ({ item }: { item: Row }) => <FeatureSection feature={item.feature} />;

function TopicsRow() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <View className="mt-3 mb-3.5 flex-row items-center gap-3">
      <Typography className="flex-1 text-xl" numberOfLines={1} role="heading" weight="medium">
        {_('aP285U' /* Featured topics */)}
      </Typography>
      <Pressable
        className="active:opacity-70"
        hitSlop={8}
        onPress={() => navigation.push('/gallery/topics')}
        role="link"
      >
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {_('Om2w-F' /* View all */)}
        </Typography>
      </Pressable>
    </View>
  );
}
