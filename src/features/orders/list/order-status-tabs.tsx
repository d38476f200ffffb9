import { useLingui } from '@lingui/react';
import { ScrollView, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Tabs } from '@/components/ui/tabs';
import { Typography } from '@/components/ui/typography';

import type { OrderStats } from '../schema';
import { countInTab, ORDER_TABS, type OrderTab, TAB_LABEL } from '../statuses';

type OrderStatusTabsProps = {
  activeTab: OrderTab;
  onTabChange: (tab: OrderTab) => void;
  stats?: OrderStats;
};

export function OrderStatusTabs({ activeTab, onTabChange, stats }: OrderStatusTabsProps) {
  const { _ } = useLingui();
  return (
    // With a large font, the last tabs have to be scrolled to.
    <View>
      <ScrollView
        contentContainerClassName="min-w-full"
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
      >
        <Tabs
          className="grow gap-0"
          onValueChange={(tab) => onTabChange(tab as OrderTab)}
          value={activeTab}
          variant="secondary"
        >
          <Tabs.List className="h-auto w-full rounded-none border-b-0 bg-transparent py-0 pr-5 pl-page-gutter">
            {ORDER_TABS.map((tab) => (
              <Tabs.Trigger
                key={tab}
                className="min-h-12 grow rounded-none border-0 bg-transparent px-1 py-2 active:opacity-pressed"
                hitSlop={0}
                value={tab}
              >
                <TabContent
                  count={countInTab(tab, stats)}
                  isActive={tab === activeTab}
                  label={_(TAB_LABEL[tab])}
                  tab={tab}
                />
              </Tabs.Trigger>
            ))}
          </Tabs.List>
        </Tabs>
      </ScrollView>
    </View>
  );
}

type TabContentProps = { tab: OrderTab; label: string; count: number; isActive: boolean };

function TabContent({ tab, label, count, isActive }: TabContentProps) {
  return (
    <View className="items-center">
      <Typography
        className={cn('text-sm', !isActive && 'text-muted-foreground')}
        numberOfLines={1}
        weight={isActive ? 'bold' : 'medium'}
      >
        {label}
      </Typography>
      <View
        className={cn('absolute -bottom-2 h-0.75 w-5 rounded-full', isActive && 'bg-control-brand')}
      />
      {count > 0 && (
        <View
          className="absolute -top-2.5 left-full -ml-0.5 h-4 min-w-4 items-center justify-center rounded-full bg-primary px-1"
          testID={`order-status-badge-${tab}`}
        >
          <Typography
            className="text-2xs text-primary-foreground"
            maxFontSizeMultiplier={1}
            numberOfLines={1}
            weight="bold"
          >
            {count > 99 ? '99+' : count}
          </Typography>
        </View>
      )}
    </View>
  );
}
