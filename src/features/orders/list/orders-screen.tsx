/*
 * Puts together the orders screen: search bar, status tabs, a pager with one list per tab, filter
 * panel and payment dialog. The pager's index drives both the highlighted tab and the active list.
 * The keyword goes straight to the mounted lists, whereas a filter passes through three states:
 * the draft in the panel, the applied one, and the query form that lists and counts load with. An
 * order to pay is handed up from its card and opens the dialog here, above all pages.
 */
import { useLingui } from '@lingui/react';
import { FunnelIcon } from 'phosphor-react-native/src/icons/Funnel';
import { useState } from 'react';
import { Keyboard, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { Icon } from '@/components/ui/icon';
import { usePagerController } from '@/components/ui/pager-controller';
import { SearchField } from '@/components/ui/search-field';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useGoBack } from '@/navigation/go-back';
import { useRefreshOldOnFocus } from '@/navigation/refresh-on-focus';
import { useOwnPath, useRouteParams } from '@/navigation/route-params';
import { PageView } from '@/platform/page-view';

import type { OrderQueryFilters } from '../api';
import { PaymentModal } from '../payment/payment-modal';
import { orderKeys, useOrderStats } from '../queries';
import type { Order } from '../schema';
import { ORDER_TABS, type OrderTab } from '../statuses';
import { isFiltered, NO_FILTER, toQueryFilters } from './filter';
import { OrderFilterPanel } from './order-filter-panel';
import { OrderStatusTabs } from './order-status-tabs';
import { OrderTabPage } from './order-tab-page';

/**
 * The tab with its neighbours: index 0 gives tabs 0 and 1, index 2 gives 1 to 3. Without the lower
 * bound, -1 would make `slice` count from the end.
 */
const getTabNeighborhood = (index: number): OrderTab[] =>
  ORDER_TABS.slice(Math.max(index - 1, 0), index + 2);

export function OrdersScreen() {
  const { top } = useSafeAreaInsets();
  const { initialTab } = useRouteParams();
  useAuthenticatedRoute(useOwnPath());
  // A missing or unknown tab gives -1 from `findIndex` and so the first page. The value is read
  // once; a later change of the parameter doesn't move the pager.
  const [initialIndex] = useState(() =>
    Math.max(
      ORDER_TABS.findIndex((tab) => tab === initialTab),
      0,
    ),
  );
  const { intentIndex, settledIndex, selectPage, pageViewProps } = usePagerController(
    ORDER_TABS.length,
    initialIndex,
  );

  // A page that was near once keeps its list and its place in it.
  const [mounted, setMounted] = useState<OrderTab[]>([]);
  // With the intent at 3 and the pager settled at 0, this asks for tabs 2, 3, 4, 0 and 1, as far
  // as they exist.
  const near = [...getTabNeighborhood(intentIndex), ...getTabNeighborhood(settledIndex)];
  // The list of mounted tabs only grows, and the set removes duplicates. Setting it while
  // rendering ends after one more pass, because by then every near tab is included.
  if (near.some((tab) => !mounted.includes(tab))) setMounted([...new Set([...mounted, ...near])]);

  const [keyword, setKeyword] = useState('');
  const [isFilterOpen, setFilterOpen] = useState(false);
  // The applied filter, which colours the funnel icon. The draft below changes with each press in
  // the panel, and nothing loads from it until it is confirmed.
  const [filter, setFilter] = useState(NO_FILTER);
  const [pendingFilter, setPendingFilter] = useState(NO_FILTER);
  // Undefined until a changed filter is first applied. It follows `filter` with a short delay.
  const [listFilters, setListFilters] = useState<OrderQueryFilters>();
  // Kept apart from `isPaying`, so the dialog still has its order while it closes. Its key is the
  // order's id, so another order starts with fresh state.
  const [toPay, setToPay] = useState<Order | null>(null);
  const [isPaying, setPaying] = useState(false);
  const pay = (order: Order) => {
    setToPay(order);
    setPaying(true);
  };
  const { data: stats, refetch: refetchStats } = useOrderStats(listFilters);
  useRefreshOldOnFocus(orderKeys.lists(), orderKeys.statsRoot());

  const toggleFilter = () => {
    Keyboard.dismiss();
    // Opening starts from the applied filter, which also drops a draft left behind when this same
    // button closed the panel.
    if (!isFilterOpen) setPendingFilter(filter);
    setFilterOpen(!isFilterOpen);
  };
  // Compares by identity, not by content. Confirming without an edit or resetting an unfiltered
  // screen loads nothing, but choosing a chip and clearing it again makes a new object and does
  // load the lists.
  const applyFilter = (next: typeof filter) => {
    setFilterOpen(false);
    setPendingFilter(next);
    // Without an edit, ranges up to now keep their end, and the lists what they have loaded.
    if (next === filter) return;
    setFilter(next);
    // All lists load anew, and the panel should be on its way out by then.
    requestIdleCallback(() => setListFilters(toQueryFilters(next)));
  };

  return (
    <View className="flex-1 bg-surface-grouped" style={{ paddingTop: top }}>
      <OrdersSearchBar
        isFilterOpen={isFilterOpen}
        isFiltered={isFiltered(filter)}
        keyword={keyword}
        onFilterPress={toggleFilter}
        onKeywordChange={setKeyword}
      />
      <OrderStatusTabs
        activeTab={ORDER_TABS[intentIndex] ?? 'all'}
        onTabChange={(tab) => selectPage(ORDER_TABS.indexOf(tab))}
        stats={stats}
      />
      <View className="flex-1">
        <PageView {...pageViewProps} style={{ flex: 1 }}>
          {ORDER_TABS.map((tab, index) => (
            <View key={tab} collapsable={false}>
              {mounted.includes(tab) && (
                <OrderTabPage
                  enabled
                  filters={listFilters}
                  isActive={index === intentIndex}
                  keyword={keyword}
                  onPay={pay}
                  onRefreshStats={refetchStats}
                  tab={tab}
                />
              )}
            </View>
          ))}
        </PageView>
        <OrderFilterPanel
          filter={pendingFilter}
          onClose={() => {
            setFilterOpen(false);
            // Closing without confirming discards the edits.
            setPendingFilter(filter);
          }}
          onConfirm={() => applyFilter(pendingFilter)}
          onFilterChange={setPendingFilter}
          onReset={() => applyFilter(NO_FILTER)}
          visible={isFilterOpen}
        />
      </View>
      {toPay && (
        <PaymentModal
          key={toPay.id}
          onClose={() => setPaying(false)}
          orderCreateTime={toPay.orderCreateTime}
          orderId={toPay.id}
          orderNumber={toPay.orderNumber}
          totalAmount={toPay.totalAmount}
          visible={isPaying}
        />
      )}
    </View>
  );
}

type OrdersSearchBarProps = {
  keyword: string;
  onKeywordChange: (keyword: string) => void;
  isFilterOpen: boolean;
  /**
   * Tells of the applied filter, not of the draft in the open panel.
   */
  isFiltered: boolean;
  onFilterPress: () => void;
};

/**
 * `isFiltered` is renamed on the way in, because the module imports a function of that name.
 * Expanded and selected are separate states for screen readers: the panel may be closed while a
 * filter is active.
 */
function OrdersSearchBar({
  keyword,
  onKeywordChange,
  isFilterOpen,
  isFiltered: hasFilter,
  onFilterPress,
}: OrdersSearchBarProps) {
  const { _ } = useLingui();
  const goBack = useGoBack();
  return (
    <AppBar className="gap-1" testID="orders-search-header">
      <BackAction onPress={goBack} />
      <SearchField
        onChangeText={onKeywordChange}
        onClear={() => onKeywordChange('')}
        placeholder={_('ordSrc' /* Order or product */)}
        testID="orders-search"
        value={keyword}
      />
      <AppBarAction
        accessibilityLabel={_('ordFlt' /* Filter */)}
        accessibilityState={{ expanded: isFilterOpen, selected: hasFilter }}
        edge="trailing"
        onPress={onFilterPress}
      >
        <Icon
          as={FunnelIcon}
          className={hasFilter ? 'text-content-brand' : undefined}
          size={APP_BAR_LAYOUT.actionIconSize}
          weight={hasFilter ? 'fill' : 'regular'}
        />
      </AppBarAction>
    </AppBar>
  );
}
