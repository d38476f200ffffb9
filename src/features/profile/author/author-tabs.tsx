import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

import type { AuthorProfileTab } from './sections';

type AuthorTabsProps = {
  tabs: readonly AuthorProfileTab[];
  active: AuthorProfileTab;
  onSelect: (tab: AuthorProfileTab) => void;
};

export function AuthorTabs({ tabs, active, onSelect }: AuthorTabsProps) {
  const { _ } = useLingui();
  const labels: Record<AuthorProfileTab, string> = {
    works: _('66GYFu' /* Works */, { form: 'many' }),
    products: _('h9S5XX' /* Products */, { form: 'many' }),
  };
  return (
    <View
      className="min-h-12 flex-row rounded-t-card-compact bg-background"
      pointerEvents="box-none"
      role="tablist"
    >
      {tabs.map((tab) => (
        <Pressable
          accessibilityLabel={labels[tab]}
          aria-selected={tab === active}
          className="min-h-12 min-w-17 items-center justify-center px-2 active:opacity-pressed"
          key={tab}
          onPress={() => onSelect(tab)}
          role="tab"
        >
          <Typography
            className={cn(tab !== active && 'text-muted-foreground')}
            type="body-sm"
            weight="medium"
          >
            {labels[tab]}
          </Typography>
          {tab === active && (
            <View className="absolute bottom-0 h-0.5 w-[18px] rounded-full bg-foreground" />
          )}
        </Pressable>
      ))}
    </View>
  );
}
