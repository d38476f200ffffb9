/*
 * Puts an app bar above a vertical feed whose rows are series or collection sections, chosen by
 * `kind`. One query drives the feed, and its loading, failed and filled states are all shown
 * within the same list, so pulling to refresh stays available in each of them. The screen itself
 * pads the top safe area and the feed pads the bottom one.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { FlashList } from '@/components/ui/list';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useGoBack } from '@/navigation/go-back';

import { useMemeHome } from '../queries';
import { CASE_CARD_HEIGHT, CASE_CARD_WIDTH } from './case-card';
import { CollectionSection, SeriesSection } from './home-sections';

/**
 * Equals the 3.5 spacing steps that the rails and the skeleton take back with negative margins to
 * reach the screen edge. Change them together.
 */
const MEME_HOME_HORIZONTAL_INSET = 14;

/** Everything that can be laughed about, in rows. */
export function MemeHubScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <AppBar className="gap-1">
        <BackAction onPress={useGoBack()} />
        <Typography className="text-xl" role="heading" weight="semibold">
          {_('Q_fLka' /* Make a meme */)}
        </Typography>
      </AppBar>
      <MemeHomeFeed />
    </View>
  );
}

/**
 * The skeleton is the list header and the error is its empty component. While loading, `isError`
 * is false and the skeleton stands alone; when a refresh fails with rows at hand, the list is not
 * empty and the rows stay. `getItemType` lets the list reuse a row for another of the same kind.
 */
function MemeHomeFeed() {
  const { bottom } = useSafeAreaInsets();
  const { data: sections, isPending, isError, isRefetching, refetch } = useMemeHome();
  return (
    <FlashList
      contentContainerStyle={{
        paddingHorizontal: MEME_HOME_HORIZONTAL_INSET,
        paddingTop: 8,
        paddingBottom: bottom + 12,
      }}
      data={sections ?? []}
      getItemType={({ kind }) => kind}
      keyExtractor={({ key }) => key}
      ListEmptyComponent={isError ? <FeedError onRetry={refetch} /> : null}
      ListHeaderComponent={isPending ? <FeedSkeleton /> : null}
      refreshControl={<AsyncRefreshControl onRefresh={refetch} refreshing={isRefetching} />}
      renderItem={({ item }) =>
        item.kind === 'series' ? (
          <SeriesSection key={item.key} section={item} />
        ) : (
          <CollectionSection key={item.key} section={item} />
        )
      }
      testID="meme-home-feed"
    />
  );
}

/**
 * Looks up its text through the hook itself, so the feed has to pass nothing but the retry.
 */
const FeedError = ({ onRetry }: { onRetry: () => unknown }) => {
  const { _ } = useLingui();
  return <LoadError description="" onRetry={onRetry} title={_('mqMpia' /* Loading failed */)} />;
};

/**
 * Stands in for two sections of three cards in the default card size. Three cards and two gaps
 * make 3 * 150 + 2 * 8 = 466, wider than a usual phone, so the row is cut off at the edge like a
 * real rail.
 */
function FeedSkeleton() {
  return (
    <SkeletonPulseGroup className="-mr-3.5 gap-8 overflow-hidden" testID="meme-home-skeleton">
      {[0, 1].map((section) => (
        <View key={section} className="gap-3">
          <View className="gap-2">
            <Skeleton className="h-5 w-40" />
            <Skeleton className="h-3.5 w-24" />
          </View>
          <View className="flex-row gap-2">
            {[0, 1, 2].map((card) => (
              <View key={card} className="gap-2">
                <Skeleton
                  className="rounded-media"
                  style={{ width: CASE_CARD_WIDTH, height: CASE_CARD_HEIGHT }}
                />
                <Skeleton className="h-3.5 w-24" />
              </View>
            ))}
          </View>
        </View>
      ))}
    </SkeletonPulseGroup>
  );
}
