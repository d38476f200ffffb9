import { useLingui } from '@lingui/react';
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCSSVariable } from 'uniwind';

import { Gradient } from '@/components/ui/gradient';
import { SearchAppBar } from '@/components/ui/search-app-bar';
import { LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';
import { useGoBack } from '@/navigation/go-back';
import { useRouteParams } from '@/navigation/route-params';

import { useDebouncedValue } from './debounced-value';
import { SearchResults } from './results/search-results';
import { SearchTabs } from './results/search-tabs';
import type { SearchResultType, SearchSort } from './schema';
import { SearchDiscover } from './search-discover';
import { SearchSuggest } from './search-suggest';

const TYPING_PAUSE_MS = 180;

/** Finds products and the shops that sell them. */
export function SearchScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  const field = useRef<TextInput>(null);
  const { q = '' } = useRouteParams();
  const [text, setText] = useState(q);
  /** What was searched for. Any change of the text ends it. */
  const [query, setQuery] = useState(q);
  const [type, setType] = useState<SearchResultType>('products');
  const [sort, setSort] = useState<SearchSort>('relevance');
  const typed = useDebouncedValue(text, TYPING_PAUSE_MS);

  const search = (keyword: string) => {
    const next = keyword.trim();
    if (!next) return;
    setText(next);
    setQuery(next);
    Keyboard.dismiss();
  };
  const edit = (next: string) => {
    setText(next);
    setQuery('');
  };
  const clear = () => {
    edit('');
    field.current?.focus();
  };

  return (
    <View className="flex-1 bg-muted-surface" testID="search-screen">
      <View className="bg-card" style={{ paddingTop: top }}>
        <SearchAppBar
          ref={field}
          onBack={goBack}
          onChangeText={edit}
          onClear={clear}
          onSubmit={search}
          placeholder={_('YWyGXa' /* Products and shops */)}
          testID="commerce-search"
          value={text}
        />
      </View>
      {query.trim() ? (
        <SearchTabs onChange={setType} onSortChange={setSort} sort={sort} value={type}>
          <ResultsBgFade />
          <SearchResults key={`${type}:${sort}:${query}`} q={query} sort={sort} type={type} />
        </SearchTabs>
      ) : text.trim() ? (
        <SearchSuggest onPickKeyword={search} q={typed} />
      ) : (
        <SearchDiscover onPickKeyword={search} />
      )}
    </View>
  );
}

/** Lets the results begin on the tone of the bar above them. */
function ResultsBgFade() {
  const [from, to] = useCSSVariable(['--color-background', '--color-muted-surface']);
  const { surface, surfaceSubtle } = LIGHT_COMMERCE_COLORS;
  return (
    <Gradient
      colors={[String(from ?? surface), String(to ?? surfaceSubtle)]}
      pointerEvents="none"
      style={styles.fade}
    />
  );
}

const styles = StyleSheet.create({
  fade: { position: 'absolute', top: 0, right: 0, left: 0, height: 240 },
});
