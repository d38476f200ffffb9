import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query';
import { FileTextIcon } from 'phosphor-react-native/src/icons/FileText';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { StatusTabs, type StatusTab } from '@/components/ui/status-tabs';
import { pageLoader } from '@/data/paging';
import { itemsOf, joinPages } from '@/lib/joined-pages';

import { emptyView, MoneyError } from '../load-state';
import { MoneyPage } from '../money-page';

type Page<Item> = { items: Item[] };

/** What the filter sends for the tab that shows everything. */
export const filterOf = (tab: string) => (tab === 'ALL' ? undefined : tab);

type RecordListProps<Item> = {
  title: string;
  /** The screen's own path. */
  path: string;
  tabs: readonly StatusTab[];
  activeTab: string;
  onTabChange: (tab: string) => void;
  /** That of the active tab. */
  query: UseInfiniteQueryResult<InfiniteData<Page<Item>>>;
  renderRow: (item: Item) => ReactNode;
  emptyTitle: string;
  emptyDescription: string;
};

/** All there is of one kind, page after page, with a tab for each state. */
export function RecordList<Item extends { id: string }>({
  title,
  path,
  tabs,
  activeTab,
  onTabChange,
  query,
  renderRow,
  emptyTitle,
  emptyDescription,
}: RecordListProps<Item>) {
  const { bottom } = useSafeAreaInsets();
  const { isFetchingNextPage, refetch } = query;
  const items = joinPages(query.data?.pages, itemsOf);
  const emptyState = () => {
    if (query.data && !query.isError) {
      return <EmptyState description={emptyDescription} icon={FileTextIcon} title={emptyTitle} />;
    }
    if (emptyView(query) === 'loading') return null;
    return <MoneyError onRetry={refetch} path={path} query={query} />;
  };
  return (
    <MoneyPage title={title}>
      <StatusTabs active={activeTab} onChange={onTabChange} tabs={tabs} />
      <FlashList
        // Each tab begins at its top.
        key={activeTab}
        ListEmptyComponent={emptyState()}
        ListFooterComponent={<ListFooter isEmpty={items.length === 0} marksEnd query={query} />}
        contentContainerStyle={{ paddingTop: 12, paddingBottom: bottom + 24 }}
        data={items}
        keyExtractor={({ id }) => id}
        onEndReached={pageLoader(query)}
        onEndReachedThreshold={0.5}
        refreshControl={
          <AsyncRefreshControl
            onRefresh={refetch}
            refreshing={query.isRefetching && !isFetchingNextPage}
          />
        }
        renderItem={({ item, index }) => (
          <Band isFirst={index === 0} isLast={index === items.length - 1}>
            {renderRow(item)}
          </Band>
        )}
        showsVerticalScrollIndicator={false}
        testID="money-records"
      />
    </MoneyPage>
  );
}

type BandProps = { isFirst: boolean; isLast: boolean; children: ReactNode };

/** All rows together look like one card. */
const Band = ({ isFirst, isLast, children }: BandProps) => (
  <View
    className={cn(
      'mx-page-gutter border-x border-border bg-card px-panel-inset',
      isFirst && 'rounded-t-card border-t',
      // Rows begin at fractions of a pixel, and the page would show between them.
      isLast ? 'rounded-b-card border-b' : '-mb-px',
    )}
  >
    {children}
    {!isLast && <View className="mb-px h-px bg-border/60" />}
  </View>
);
