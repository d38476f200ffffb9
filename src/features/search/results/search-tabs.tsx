import { useLingui } from '@lingui/react';
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Tabs, TabsIndicator, TabsLabel, TabsList, TabsTrigger } from '@/components/ui/tabs';
import { Typography } from '@/components/ui/typography';

import type { SearchResultType, SearchSort } from '../schema';
import { SortDropdown } from './sort-dropdown';

type SearchTabsProps = {
  value: SearchResultType;
  onChange: (type: SearchResultType) => void;
  sort: SearchSort;
  onSortChange: (sort: SearchSort) => void;
  /** The results. The sort options lie over them. */
  children: ReactNode;
};

export function SearchTabs({ value, onChange, sort, onSortChange, children }: SearchTabsProps) {
  const { _ } = useLingui();
  const [isSorting, setSorting] = useState(false);
  const changeSort = (next: SearchSort) => {
    setSorting(false);
    if (next !== sort) onSortChange(next);
  };
  const changeType = (type: string) => {
    setSorting(false);
    onChange(type as SearchResultType);
  };

  const isBySales = sort === 'sales';
  const sortNames = {
    relevance: _('C8i8JC' /* Relevance */),
    sales: _('C8i8JC' /* Relevance */),
    price_asc: _('0EMSr-' /* Price ↑ */),
    price_desc: _('uG5cXi' /* Price ↓ */),
  };
  return (
    <>
      <View className="flex-row items-center border-b border-border bg-card pr-page-gutter">
        <Tabs className="flex-1" onValueChange={changeType} value={value} variant="secondary">
          <TabsList className="border-b-0 px-1">
            <TabsIndicator />
            <TypeTab active={value === 'products'} label={_('8w35T_' /* All */)} value="products" />
            <TypeTab active={value === 'shops'} label={_('e67eF8' /* Shop */)} value="shops" />
          </TabsList>
        </Tabs>
        <Pressable
          aria-expanded={isSorting}
          className="min-h-12 flex-row items-center gap-1 px-2 active:opacity-pressed"
          onPress={() => setSorting(!isSorting)}
          role="button"
        >
          <SortLabel active={!isBySales}>{sortNames[sort]}</SortLabel>
          <Icon
            as={isSorting ? CaretUpIcon : CaretDownIcon}
            className={cn('size-3.5', isBySales ? 'text-muted-foreground' : 'text-content-brand')}
          />
        </Pressable>
        <Pressable
          aria-selected={isBySales}
          className="min-h-12 min-w-12 items-center justify-center pl-2 active:opacity-pressed"
          onPress={() => changeSort('sales')}
          role="button"
        >
          <SortLabel active={isBySales}>{_('QrRB4V' /* Sales */)}</SortLabel>
        </Pressable>
      </View>
      <View className="flex-1 overflow-hidden">
        {children}
        <SortDropdown
          onClose={() => setSorting(false)}
          onSelect={changeSort}
          value={sort}
          visible={isSorting}
        />
      </View>
    </>
  );
}

type TypeTabProps = { value: SearchResultType; label: string; active: boolean };

const TypeTab = ({ value, label, active }: TypeTabProps) => (
  <TabsTrigger className="min-h-12 px-4" value={value}>
    <TabsLabel className={cn('text-sm', active ? 'text-foreground' : 'text-muted-foreground')}>
      {label}
    </TabsLabel>
  </TabsTrigger>
);

const SortLabel = ({ active, children }: { active: boolean; children: string }) => (
  <Typography
    className={cn('text-sm', active ? 'text-content-brand' : 'text-muted-foreground')}
    weight={active ? 'semibold' : 'normal'}
  >
    {children}
  </Typography>
);
