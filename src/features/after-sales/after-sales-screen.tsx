/*
 * Lists a user's after-sales requests page by page, narrowed by a group tab and, when the route
 * names one, by a single order. The access wrapper hands over the user id, which together with
 * group and order selects the query; its pages are flattened into rows, and each row opens the
 * detail screen of its request. Pulling down goes back to the first page, while reaching the end
 * loads the next one.
 */
import { type InfiniteData, useQueryClient } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { HandArrowUpIcon } from 'phosphor-react-native/src/icons/HandArrowUp';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { ListEnd } from '@/components/ui/list-footer';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { pageLoader } from '@/data/paging';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { statusLabel, useDateText } from './labels';
import { AfterSalesAccess, AfterSalesPage, ErrorState, LoadingState } from './page-kit';
import { afterSalesKeys, useActiveScreen, useAfterSales } from './queries';
import {
  type AfterSaleApplication,
  type AfterSaleGroup,
  type AfterSalePage,
  flattenAfterSales,
} from './schema';

/**
 * The second entries are message ids, translated only at render, so this constant can be built
 * once for every language. The first entries go to the query; for 'all' the API sends no group
 * parameter.
 */
const GROUPS: readonly [AfterSaleGroup, string][] = [
  ['all', '8w35T_' /* All */],
  ['active', 'gVahB8' /* In progress */],
  ['ended', 'ELuSWn' /* Completed */],
];

/** The requests of a user, or of one order alone. */
export function AfterSalesScreen() {
  // An empty orderId in the route becomes undefined, so title, query and return path all treat it
  // as no filter.
  const orderId = useRouteParams().orderId || undefined;
  const redirect = returnPathWith('/after-sales', { orderId });
  return (
    <AfterSalesAccess redirect={redirect}>
      {(userId) => <ListContent orderId={orderId} redirect={redirect} userId={userId} />}
    </AfterSalesAccess>
  );
}

type ListContentProps = { userId: string; orderId?: string; redirect: string };

/**
 * Needs a user id from the start, which is why it is a component of its own, rendered inside the
 * callback of AfterSalesAccess: its hooks cannot run before there is an id.
 */
function ListContent({ userId, orderId, redirect }: ListContentProps) {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const queryClient = useQueryClient();
  const list = useRef<FlashListRef<AfterSaleApplication>>(null);
  const [group, setGroup] = useState<AfterSaleGroup>('all');
  const query = useAfterSales(userId, group, orderId, useActiveScreen());
  const { data, error, isFetchNextPageError, isFetchingNextPage, hasNextPage, refetch } = query;
  // Before the first answer data is undefined, and so are the pages passed here. The empty
  // component below therefore checks data, not only rows, to tell loading from an empty result.
  const rows = flattenAfterSales(data?.pages);
  // Serves both the end of scrolling and the retry button after a next page has failed.
  const append = pageLoader(query);

  /** Loads only the first page anew; the others follow when the user scrolls. */
  const refresh = async () => {
    // Must name the same user, group and order as the useAfterSales call above; otherwise the
    // pages of another list would be cut.
    const queryKey = afterSalesKeys.list(userId, group, orderId);
    // Comes before the cut, since a fetch still under way could write the old pages back over it.
    // The exact match leaves the queries of other groups and orders running.
    await queryClient.cancelQueries({ queryKey, exact: true });
    // An infinite query fetches every page it holds again, one after another: with three pages
    // loaded, refetch would send three requests, after this cut just one. Pages and their
    // parameters belong together by position, so both are cut to the same length. Without cached
    // data the updater returns undefined and the cache stays as it is.
    queryClient.setQueryData<InfiniteData<AfterSalePage>>(
      queryKey,
      (old) => old && { pages: old.pages.slice(0, 1), pageParams: old.pageParams.slice(0, 1) },
    );
    // By default refetch resolves even when the request fails; the failure then reaches the list
    // through error, with the first page still in place.
    await refetch();
  };
  const choose = (chosen: AfterSaleGroup) => {
    // A press on the selected tab changes nothing, not even the scroll position.
    if (chosen === group) return;
    // The same list component stays mounted for all groups, so without this the new group would
    // open at the offset of the former one.
    list.current?.scrollToOffset({ offset: 0, animated: false });
    setGroup(chosen);
  };

  // Shared by the three error states below, which differ in their retry: append after a failed
  // next page, refresh otherwise.
  const failure = { error, redirect };
  // An error has one of three places. Without rows it replaces the empty state; if a refresh fails
  // with 20 rows loaded, it stands compactly above them; if page 2 fails, it stands in the footer,
  // and the header leaves it out although error is set too. In that last case onEndReached is
  // null, so that scrolling at the end does not keep repeating the request and only the button
  // does. The end mark needs at least one row, as an empty list already has its own text.
  return (
    <AfterSalesPage
      title={orderId ? _('JqYHQB' /* Requests for this order */) : _('olEAPy' /* My requests */)}
    >
      <View className="flex-row gap-1 bg-background px-page-gutter pb-2" role="tablist">
        {GROUPS.map(([value, label]) => (
          <Button
            key={value}
            accessibilityState={{ selected: value === group }}
            className="flex-1 rounded-full px-1"
            onPress={() => choose(value)}
            role="tab"
            size="sm"
            variant={value === group ? 'default' : 'ghost'}
          >
            {_(label)}
          </Button>
        ))}
      </View>
      <FlashList
        ref={list}
        ListEmptyComponent={
          error ? (
            <ErrorState {...failure} retry={refresh} />
          ) : data ? (
            <EmptyState
              description={_(
                'ct5c0n' /* Requests you send appear here. Questions? Contact support. */,
              )}
              icon={HandArrowUpIcon}
              title={_('5ouCKH' /* No after-sales requests yet */)}
            />
          ) : (
            <LoadingState />
          )
        }
        ListFooterComponent={
          isFetchingNextPage ? (
            <LoadingState />
          ) : isFetchNextPageError ? (
            <ErrorState {...failure} retry={append} />
          ) : rows.length > 0 && !hasNextPage ? (
            <ListEnd />
          ) : null
        }
        ListHeaderComponent={
          error && !isFetchNextPageError && rows.length > 0 ? (
            <View className="pb-3">
              <ErrorState compact {...failure} retry={refresh} />
            </View>
          ) : null
        }
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        data={rows}
        keyExtractor={({ id }) => id}
        onEndReached={isFetchNextPageError ? null : append}
        onEndReachedThreshold={0.5}
        refreshControl={<AsyncRefreshControl onRefresh={refresh} />}
        renderItem={({ item }) => <RequestCard request={item} />}
        testID="after-sales-list"
      />
    </AfterSalesPage>
  );
}

/**
 * The whole card is one button, so its label joins order number, reason and status into a single
 * text for screen readers. Only the id travels to the detail route.
 */
function RequestCard({ request }: { request: AfterSaleApplication }) {
  const { _ } = useLingui();
  const dateText = useDateText();
  const navigation = useGuardedNavigation();
  const { id, orderNumber, reasonLabel, status, createdAt } = request;
  const statusText = _(statusLabel(status));
  return (
    <Pressable
      accessibilityLabel={[orderNumber, reasonLabel, statusText].join(' ')}
      className="mb-3 flex-row items-center gap-2 rounded-card border border-border bg-card p-panel-inset active:opacity-pressed"
      onPress={() => navigation.push({ pathname: '/after-sales/[id]', params: { id } })}
      role="button"
    >
      <View className="flex-1 gap-1.5">
        <View className="flex-row items-baseline justify-between gap-3">
          <Typography className="shrink" numberOfLines={2} weight="semibold">
            {reasonLabel}
          </Typography>
          <Typography
            align="end"
            className="max-w-1/2 shrink-0 text-content-brand"
            type="body-sm"
            weight="medium"
          >
            {statusText}
          </Typography>
        </View>
        <View className="flex-row flex-wrap items-baseline justify-between gap-x-3">
          <Typography color="muted" type="body-xs">
            {_('XjCd6k' /* Order {orderNumber} */, { orderNumber })}
          </Typography>
          <Typography color="muted" type="body-xs">
            {dateText(createdAt)}
          </Typography>
        </View>
      </View>
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
    </Pressable>
  );
}

/**
 * Holds just the fixed paddings; the bottom one depends on the safe area of the device and is
 * added at render.
 */
const styles = StyleSheet.create({
  content: {
    paddingHorizontal: SPACING_TOKENS.pageGutter,
    paddingTop: SPACING_TOKENS.rowGap,
  },
});
