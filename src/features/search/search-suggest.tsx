import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { Pressable, ScrollView } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { HighlightText } from '@/components/ui/highlight-text';
import { Icon } from '@/components/ui/icon';

import { useSearchSuggest } from './queries';
import type { SearchSuggestion } from './schema';

type SearchSuggestProps = { q: string; onPickKeyword: (keyword: string) => void };

export function SearchSuggest({ q, onPickKeyword }: SearchSuggestProps) {
  const { data } = useSearchSuggest(q);
  if (!data || data.degraded || data.items.length === 0) return null;
  return (
    <ScrollView
      className="grow-0 bg-card"
      contentContainerClassName="px-page-gutter"
      keyboardShouldPersistTaps="handled"
    >
      {data.items.map((item, index) => (
        <SuggestRow
          className={cn(index > 0 && 'border-t border-border')}
          item={item}
          key={`${item.type}-${item.keyword}-${index}`}
          onPress={() => onPickKeyword(item.keyword)}
          query={q.trim()}
        />
      ))}
    </ScrollView>
  );
}

type SuggestRowProps = {
  item: SearchSuggestion;
  query: string;
  className: string;
  onPress: () => void;
};

const SuggestRow = ({ item, query, className, onPress }: SuggestRowProps) => (
  <Pressable
    className={cn('min-h-12 flex-row items-center gap-3 py-2 active:opacity-pressed', className)}
    onPress={onPress}
    role="button"
  >
    <Icon as={MagnifyingGlassIcon} className="size-4 text-muted-foreground" />
    <HighlightText
      className="flex-1 text-sm"
      keyword={query}
      numberOfLines={1}
      text={item.keyword}
    />
  </Pressable>
);
