import { useLingui } from '@lingui/react';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { useWindowDimensions, View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { EmptyState } from '@/components/ui/empty-state';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { pageLoader } from '@/data/paging';
import { cardPriceLabels } from '@/features/product/data/card-price';
import { ProductGridCard, ProductGridCardSkeleton } from '@/features/product/product-grid-card';
import { type ProfilePage, SkeletonGrid } from '@/features/profile/own/collapsing-grid';
import {
  GRID_GAP,
  GRID_PADDING,
  resolveProfileGridColumnCount,
  resolveProfileGridItemSize,
} from '@/features/profile/profile-grid';
import { CollapsingList } from '@/features/profile/scroll/collapsing-list';
import { formatDate } from '@/lib/dates';
import { useAge } from '@/lib/i18n/use-age';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { dayOf, toHistoryRows } from './history-days';
import { useDeleteBrowseHistory } from './mutations';
import { useBrowseHistory } from './queries';
import type { BrowseHistoryEntry } from './schema';

/** A page for the profile: what the user looked at, day by day. */
export function BrowseHistoryGrid({ page }: { page: ProfilePage }) {
  const { _ } = useLingui();
  const { contentTopInset, contentMinHeight, onRefreshProfile } = page;
  const { attach, onScroll, onScrollableReady } = page.scroll;
  const { width } = useWindowDimensions();
  const query = useBrowseHistory();
  const columns = resolveProfileGridColumnCount(width);
  const cellWidth = resolveProfileGridItemSize(width, columns);
  const rows = toHistoryRows(joinPages(query.data?.pages, itemsOf), columns);
  const view = queryView(query);
  return (
    <CollapsingList
      key={columns}
      ref={attach}
      ListEmptyComponent={
        view === 'loading' ? (
          <View className="px-page-gutter">
            <Skeleton className="my-3 h-4 w-20" />
            <SkeletonGrid
              cellWidth={cellWidth}
              count={2 * columns}
              renderCell={() => <ProductGridCardSkeleton />}
            />
          </View>
        ) : view === 'ready' ? (
          <EmptyState icon={ClockIcon} title={_('I80hRm' /* Nothing viewed yet */)} />
        ) : (
          <LoadError onRetry={query.refetch} title={_('G7AqDN' /* Couldn't load your history */)} />
        )
      }
      ListFooterComponent={<ListFooter isEmpty={rows.length === 0} marksEnd query={query} />}
      contentContainerStyle={{
        paddingTop: contentTopInset + GRID_GAP,
        minHeight: contentMinHeight,
      }}
      data={rows}
      getItemType={({ kind }) => kind}
      keyExtractor={({ key }) => key}
      onEndReached={pageLoader(query)}
      onLoad={onScrollableReady}
      onScroll={onScroll}
      refreshControl={
        <AsyncRefreshControl
          onRefresh={() => Promise.all([query.refetch(), onRefreshProfile()])}
          progressViewOffset={contentTopInset}
          testID="profile-history-refresh-control"
        />
      }
      renderItem={({ item: row }) =>
        row.kind === 'day' ? (
          <DayHeader count={row.count} date={row.date} />
        ) : (
          <View
            className="flex-row"
            style={{ gap: GRID_GAP, paddingHorizontal: GRID_PADDING, paddingBottom: GRID_GAP }}
          >
            {row.items.map((entry) => (
              <View key={entry.id} style={{ width: cellWidth }}>
                <HistoryCard entry={entry} />
              </View>
            ))}
          </View>
        )
      }
      showsVerticalScrollIndicator={false}
      testID="profile-history-scroll"
    />
  );
}

function DayHeader({ date, count }: { date: string; count: number }) {
  const { _ } = useLingui();
  const exactDay = useInLanguage(() => formatDate(date, { month: 'short', day: 'numeric' }));
  const day = useAge(() => dayOf(date));
  const labels = {
    today: _('U5qDCu' /* Today */),
    yesterday: _('FEnUkN' /* Yesterday */),
    earlier: exactDay,
  };
  return (
    <View className="flex-row items-center gap-2 px-page-gutter py-2">
      <View className="h-3.5 w-1 rounded-full bg-primary" />
      <Typography role="heading" type="body-sm" weight="bold">
        {labels[day]}
      </Typography>
      <Typography className="text-tertiary-foreground" type="body-xs">
        {count}
      </Typography>
    </View>
  );
}

function HistoryCard({ entry }: { entry: BrowseHistoryEntry }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { mutate: remove } = useDeleteBrowseHistory();
  const { title, imageUrl, price, priceSummary, isOffline } = entry.product;
  const prices = useInLanguage(() => cardPriceLabels(priceSummary, price));
  const confirmRemoval = () =>
    confirm({
      title: _('oiClJd' /* Remove from history? */),
      message: _('itBSZg' /* “{0}” will be removed from your history */, { 0: title }),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => remove([entry.id]),
    });
  return (
    <ProductGridCard
      disabled={isOffline}
      id={entry.id}
      imageUrl={imageUrl ?? undefined}
      onLongPress={confirmRemoval}
      onPress={() =>
        navigation.push({ pathname: '/product/[id]', params: { id: entry.productId } })
      }
      title={title}
      {...prices}
    />
  );
}
