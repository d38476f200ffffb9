import { useLingui } from '@lingui/react';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { ReceiptIcon } from 'phosphor-react-native/src/icons/Receipt';
import { type ComponentProps, memo, useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { confirm } from '@/components/ui/alert-dialog';
import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { pageLoader } from '@/data/paging';
import { SignInNotice } from '@/features/auth/sign-in-notice';
import { apiErrorMessage, isUnauthorizedError } from '@/lib/api-errors';
import { joinPages } from '@/lib/joined-pages';
import { queryClient } from '@/lib/query-client';
import { queryView } from '@/lib/query-view';

import type { OrderQueryFilters } from '../api';
import { CancelOrderDialog } from '../order-question-dialog';
import { useOrderAction } from '../mutations';
import { orderKeys, useOrders } from '../queries';
import type { Order, OrderListPage } from '../schema';
import type { OrderTab } from '../statuses';
import { OrderCard, OrderCardSkeleton } from './order-card';

type OrderTabPageProps = {
  tab: OrderTab;
  filters?: OrderQueryFilters;
  keyword?: string;
  enabled: boolean;
  /** Whether this is the page that the user is on. */
  isActive: boolean;
  onRefreshStats: () => unknown;
  onPay: (order: Order) => void;
};

const ordersOf = ({ data }: OrderListPage) => data;

/** By number and by what was bought; only what has been loaded. */
function matchesKeyword({ orderNumber, items }: Order, keyword: string): boolean {
  const texts = [orderNumber, ...items.map(({ productName }) => productName)];
  return texts.some((text) => text.toLowerCase().includes(keyword));
}

/** Movements of the finger that come closer to each other than this are one. */
const MOVEMENT_PAUSE_MS = 150;

/**
 * One tab. It uses `memo`, because the screen around it renders more often than a long list should.
 */
export const OrderTabPage = memo(function OrderTabPage(props: OrderTabPageProps) {
  // A component of its own, because effect events of a memoised one never see its newer values.
  return <OrderList {...props} />;
});

function OrderList({
  tab,
  filters,
  keyword = '',
  enabled,
  isActive,
  onRefreshStats,
  onPay,
}: OrderTabPageProps) {
  const { bottom } = useSafeAreaInsets();
  const query = useOrders(tab, filters, enabled);
  const orders = joinPages(query.data?.pages, ordersOf);
  const wanted = keyword.trim().toLowerCase();
  const shown = wanted ? orders.filter((order) => matchesKeyword(order, wanted)) : orders;
  const { cancel, confirmReceipt, dialog } = useOrderChanges();

  const { isStale } = query;
  const refetchIfStale = useEffectEvent(() => {
    if (query.data && isStale) void query.refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (isActive) refetchIfStale();
  }, [isActive]);

  const refresh = () => {
    const list = query.refetch();
    void onRefreshStats();
    // Marks all tabs as outdated. This one is loading already, and so ends up fresh.
    void queryClient.invalidateQueries({ queryKey: orderKeys.lists(), refetchType: 'none' });
    return list;
  };

  // While nothing matches, the end of the list stays in sight, and one page after the other would
  // load.
  const [mayLoadMore, setMayLoadMore] = useState(false);
  const loadNextPage = pageLoader(query);
  const loadMore = () => {
    if (wanted && !mayLoadMore) return false;
    setMayLoadMore(false);
    return loadNextPage();
  };
  const movedAt = useRef(0);
  const noteMovement = () => {
    const isNew = Date.now() - movedAt.current > MOVEMENT_PAUSE_MS;
    movedAt.current = Date.now();
    if (!wanted || !isNew) return false;
    // An empty list never reports its end.
    if (shown.length === 0) void loadNextPage();
    else setMayLoadMore(true);
    return false;
  };

  return (
    <View className="flex-1" onMoveShouldSetResponderCapture={noteMovement}>
      <FlashList
        ListEmptyComponent={
          <OrderListState
            hasKeyword={wanted !== ''}
            isActive={isActive}
            mayHaveMore={query.hasNextPage}
            query={query}
          />
        }
        ListFooterComponent={
          <OrderListFooter hasKeyword={wanted !== ''} isEmpty={shown.length === 0} query={query} />
        }
        contentContainerStyle={{ padding: 12, paddingBottom: bottom + 24 }}
        data={shown}
        keyExtractor={({ id }) => id}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        nestedScrollEnabled
        onEndReached={loadMore}
        onEndReachedThreshold={0.5}
        refreshControl={<AsyncRefreshControl onRefresh={refresh} refreshing={query.isRefetching} />}
        renderItem={({ item }) => (
          <OrderCard onCancel={cancel} onConfirm={confirmReceipt} onPay={onPay} order={item} />
        )}
        testID={`orders-list-${tab}`}
      />
      {dialog}
    </View>
  );
}

/** What the buyer can change from the list, with the questions that come first. */
function useOrderChanges() {
  const { _ } = useLingui();
  const [orderToCancel, setOrderToCancel] = useState<string | null>(null);
  const cancelling = useOrderAction('cancel', '/orders');
  const { run: confirmOrder } = useOrderAction('confirm', '/orders');
  const confirmReceipt = (orderId: string) =>
    confirm({
      title: _('ncopMC' /* Confirm receipt */),
      message: _('wwTFRU' /* Have you received everything? This can't be undone. */),
      label: _('ncopMC' /* Confirm receipt */),
      cancelLabel: _('dpbv2W' /* Not yet */),
      onConfirm: () => void confirmOrder(orderId),
    });
  return {
    cancel: setOrderToCancel,
    confirmReceipt,
    dialog: (
      <CancelOrderDialog
        isPending={cancelling.isPending}
        onConfirm={() =>
          orderToCancel && cancelling.run(orderToCancel, () => setOrderToCancel(null))
        }
        onOpenChange={(open) => !open && setOrderToCancel(null)}
        open={orderToCancel !== null}
      />
    ),
  };
}

type OrderListStateProps = {
  query: ReturnType<typeof useOrders>;
  hasKeyword: boolean;
  mayHaveMore: boolean;
  isActive: boolean;
};

/** Stands where there are no orders to show, whatever the reason. */
function OrderListState({ query, hasKeyword, mayHaveMore, isActive }: OrderListStateProps) {
  const { _ } = useLingui();
  const view = queryView(query);
  const hasFailed = query.errorUpdateCount > 0;
  if (view === 'loading' && !hasFailed) {
    return (
      <SkeletonPulseGroup active={isActive} testID="orders-skeleton-group">
        {[0, 1, 2, 3].map((card) => (
          <OrderCardSkeleton key={card} />
        ))}
      </SkeletonPulseGroup>
    );
  }
  if (view !== 'ready') return <OrderListError query={query} />;
  if (!hasKeyword) {
    return <EmptyState icon={ReceiptIcon} title={_('vFmxLd' /* No orders here */)} />;
  }
  return (
    <EmptyState
      description={
        mayHaveMore
          ? _('rcSZzo' /* Only loaded orders were searched. Scroll for more. */)
          : undefined
      }
      icon={MagnifyingGlassIcon}
      title={_('sHFCOq' /* No matching orders */)}
    />
  );
}

/** Stays in place during another try, which forgets the error that came before. */
function OrderListError({ query }: Pick<OrderListStateProps, 'query'>) {
  const { _ } = useLingui();
  const { error, isFetching: isRetrying, refetch } = query;
  const [lastError, setLastError] = useState(error);
  if (error && error !== lastError) setLastError(error);
  const retrying = _('onl0yW' /* Retrying… */);
  if (isUnauthorizedError(lastError)) return <SignInNotice error={lastError} path="/orders" />;
  return (
    <EmptyState
      aria-live="polite"
      description={apiErrorMessage(lastError, _('rvGsgQ' /* Check your connection, or … */))}
      icon={CloudSlashIcon}
      title={_('Ss9Ht_' /* Couldn't load your orders */)}
    >
      <PillAction
        accessibilityLabel={isRetrying ? retrying : _('hyhdxQ' /* Retry loading your orders */)}
        disabled={isRetrying}
        onPress={() => refetch()}
      >
        {isRetrying ? retrying : _('jKkiBC' /* Try again */)}
      </PillAction>
    </EmptyState>
  );
}

type OrderListFooterProps = Omit<ComponentProps<typeof ListFooter>, 'marksEnd'> & {
  hasKeyword: boolean;
};

/** A search looks only at what has been loaded, and says so instead of marking an end. */
function OrderListFooter({ hasKeyword, isEmpty, query }: OrderListFooterProps) {
  const { _ } = useLingui();
  const isResting = !query.isFetchingNextPage && !query.isFetchNextPageError;
  if (!hasKeyword || !isResting) {
    return <ListFooter isEmpty={isEmpty && isResting} marksEnd query={query} />;
  }
  if (isEmpty || !query.hasNextPage) return null;
  return (
    <Typography align="center" className="py-6 text-xs" color="muted">
      {_('rcSZzo' /* Only loaded orders were searched. Scroll for more. */)}
    </Typography>
  );
}
