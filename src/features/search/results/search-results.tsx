/*
 * Shows the outcome of one search, as a two-column wall of products or as a list of shops.
 * `SearchResults` runs the query and settles its states in order: failure, no data yet, a degraded
 * answer, and last the list for the type. That list gets the whole query object, because it loads
 * further pages itself. With nothing to show, either list ends in `SearchEmpty`.
 */
import { useLingui } from '@lingui/react';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { LoadError } from '@/components/ui/load-error';
import { pageLoader, useFetchUntilVisible } from '@/data/paging';
import {
  GALLERY_MASONRY_CONTAINER_INSET,
  GALLERY_MASONRY_GAP,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import { filterPublicProducts } from '@/features/product/public-products';

import { useSearchInfinite } from '../queries';
import { hasProductImageGeometry, type SearchResultType, type SearchSort } from '../schema';
import { SearchProductCard } from './search-product-card';
import { ShopRow } from './shop-row';

type SearchResultsProps = { q: string; type: SearchResultType; sort: SearchSort };

export function SearchResults({ q, type, sort }: SearchResultsProps) {
  const { _ } = useLingui();
  const results = useSearchInfinite({ q, type, sort });
  // After a failed refresh, what was found is still worth showing.
  if (results.isError && !results.isRefetchError) {
    return (
      <LoadError
        icon={WarningCircleIcon}
        onRetry={results.refetch}
        retryLabel={_('YvXpzm' /* Try again */)}
        title={_('MDh0b3' /* Search failed */)}
      />
    );
  }
  // No error and no data means that the first page is still on its way, or that a blank text keeps
  // the query disabled.
  if (!results.data) return null;
  const { pages } = results.data;
  // A single degraded page puts the notice in place of the whole list, even when other pages hold
  // results.
  if (pages.some(({ degraded }) => degraded)) {
    return (
      <EmptyState
        icon={CloudSlashIcon}
        title={_('dFwsON' /* Search is busy. Please try again later. */)}
      />
    );
  }
  // These are two component types, so a change of type mounts a new list with its own hooks and
  // scroll position.
  const List = type === 'products' ? Products : Shops;
  return <List q={q} results={results} sort={sort} />;
}

type ListProps = Omit<SearchResultsProps, 'type'> & {
  results: ReturnType<typeof useSearchInfinite>;
};

function Products({ q, sort, results }: ListProps) {
  const { bottom } = useSafeAreaInsets();
  // A page may lack its `products` part, which then counts as no items.
  const found = results.data?.pages.flatMap(({ products }) => products?.items ?? []) ?? [];
  // Both filters run before the masonry list sees the items, so a page can add fewer cards than it
  // has products, or none. The stream key needs no type, since this list shows products only.
  const { data, listKey, listProps } = useCardMasonryList({
    items: filterPublicProducts(found).filter(hasProductImageGeometry),
    numColumns: 2,
    getItemKey: ({ id }) => id,
    streamKey: `${q}:${sort}`,
    pagination: { ...results, enabled: true },
  });
  // The filters can leave nothing of a page although more pages follow, so the count after
  // filtering is what goes in here. While the hook reports that it is still searching, `false` is
  // returned and nothing is drawn, which keeps the note about no results from showing too early.
  const isSearching = useFetchUntilVisible(data.length, results);
  if (data.length === 0) return !isSearching && <SearchEmpty keyword={q} />;
  // Props written after `listProps` win over those inside it, so their order matters.
  return (
    <FlashList
      key={listKey}
      {...listProps}
      contentContainerStyle={[styles.products, { paddingBottom: bottom + 16 }]}
      data={data}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => <SearchProductCard product={item} />}
      testID="search-products"
    />
  );
}

function Shops({ q, results }: ListProps) {
  const { bottom } = useSafeAreaInsets();
  const shops = results.data?.pages.flatMap((page) => page.shops?.items ?? []) ?? [];
  // Nothing filters the shops, so unlike the products an empty list is reported at once, without
  // fetching on.
  if (shops.length === 0) return <SearchEmpty keyword={q} />;
  return (
    <FlashList
      contentContainerStyle={{ paddingBottom: bottom + 16 }}
      data={shops}
      // A shop can come on two pages, and two equal keys leave a hole in a list.
      keyExtractor={({ id }, index) => `${id}-${index}`}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      onEndReached={pageLoader(results)}
      onEndReachedThreshold={0.6}
      renderItem={({ item }) => <ShopRow shop={item} />}
      testID="search-shops"
    />
  );
}

const MOST_LETTERS = 40;

function SearchEmpty({ keyword: wanted }: { keyword: string }) {
  const { _ } = useLingui();
  // What somebody has pasted could fill the screen.
  const letters = [...wanted];
  // Spreading the text counts code points, so the cut cannot split a surrogate pair as `slice` on
  // the string could. A text of 41 letters gives the first 40 and an ellipsis; one of exactly 40
  // stays whole.
  const keyword =
    letters.length > MOST_LETTERS ? `${letters.slice(0, MOST_LETTERS).join('')}…` : wanted;
  return (
    <EmptyState
      description={_('ARJK2z' /* Try a different keyword */)}
      icon={MagnifyingGlassIcon}
      title={_('YbyNOr' /* No results for “{keyword}” */, { keyword })}
    />
  );
}

const styles = StyleSheet.create({
  products: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET, paddingTop: GALLERY_MASONRY_GAP },
});
