/*
 * Turns the list of order tabs into labelled tabs with counts, and reports a press to the parent,
 * which holds the active tab.
 */
import { useLingui } from '@lingui/react';

import { StatusTabs } from '@/components/ui/status-tabs';

import type { OrderStats } from '../schema';
import { countInTab, ORDER_TABS, type OrderTab, TAB_LABEL } from '../statuses';

type OrderStatusTabsProps = {
  activeTab: OrderTab;
  onTabChange: (tab: OrderTab) => void;
  stats?: OrderStats;
};

export function OrderStatusTabs({ activeTab, onTabChange, stats }: OrderStatusTabsProps) {
  const { _ } = useLingui();
  // Without `stats` the tabs are still built; `countInTab` then gets undefined and decides what
  // they show.
  const tabs = ORDER_TABS.map((tab) => ({
    value: tab,
    label: _(TAB_LABEL[tab]),
    count: countInTab(tab, stats),
  }));
  return (
    <StatusTabs
      active={activeTab}
      className="border-b-0 bg-transparent"
      countTestID="order-status-badge"
      labelClassName="text-sm"
      onChange={onTabChange}
      tabs={tabs}
    />
  );
}
