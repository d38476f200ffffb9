/*
 * Shows one horizontal list in which the caller's own tiles come first and the library's pictures
 * follow. Library items are turned into the same tile shape as the caller's, so the list needs
 * only an id, a kind and a render function and knows nothing else of what it draws. Paging state
 * stays in the library controller: reaching the end asks it for more, and the footer shows its
 * loading or failed state.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useLingui } from '@lingui/react';
import type { ReactElement, Ref } from 'react';
import { View } from 'react-native';

import { FlashList } from '@/components/ui/list';
import { Skeleton } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import { withoutRepeats } from '@/lib/joined-pages';

import { Thumbnail, Tile } from './rail-tiles';
import { RetryCard } from './tool-cards';

export type RailTile = {
  /**
   * Serves as the list key, so it must be unique across the whole row. Library pictures take the
   * form "asset:" plus their id, which the caller's tiles must not use.
   */
  id: string;
  /** Tiles of one kind take over each other's views. */
  kind: string;
  render: () => ReactElement;
};

type LibraryRailProps = {
  ref?: Ref<FlashListRef<RailTile>>;
  /** What comes before the library. */
  tiles: RailTile[];
  library: UserAssetLibraryController;
  /** Says what a press does after a further page has failed. */
  retryMoreLabel: string;
  onSelect: (item: UserAssetLibraryItem) => void;
  testID: string;
};

/**
 * Defined outside the component so that its identity stays the same; a new function at each render
 * would make React remount the separators.
 */
const Gap = () => <View className="w-2" />;
const renderTile = ({ item }: { item: RailTile }) => item.render();

/** A row of tiles that ends with the pictures of the user's library, page by page. */
export function LibraryRail({
  ref,
  tiles,
  library,
  retryMoreLabel,
  onSelect,
  testID,
}: LibraryRailProps) {
  const { _ } = useLingui();
  const { items, status, moreStatus, hasMore, loadMore, reload } = library;
  // Repeated ids are dropped before the tiles are built, since two tiles with one id would share a
  // list key.
  const pictures = withoutRepeats(items, ({ id }) => id).map((item) => ({
    id: `asset:${item.id}`,
    kind: 'asset',
    render: () => (
      <Tile label={item.name || _('JnY92U' /* Product image */)} onPress={() => onSelect(item)}>
        <Thumbnail recyclingKey={`${item.id}:${item.thumbnailUri}`} uri={item.thumbnailUri} />
      </Tile>
    ),
  }));
  // The order decides when several states hold: loading hides an error, so a retry shows the
  // skeleton at once, and a failed library comes before a failed further page.
  const footer = () => {
    if (status === 'loading' || moreStatus === 'loading') {
      return <Skeleton className="ml-2 h-20 w-24 rounded-media" />;
    }
    if (status === 'error') {
      const label = _('EksT37' /* Reload material library */);
      return <RetryCard label={label} onPress={() => void reload()} />;
    }
    if (moreStatus === 'error') {
      return <RetryCard label={retryMoreLabel} onPress={() => void loadMore()} />;
    }
    return null;
  };
  // The end of the list loads a page only while more exist and nothing is loading or failed. After
  // a failed page moreStatus is 'error', so scrolling does not repeat the request; only the retry
  // card does.
  return (
    <View className="h-20" testID={testID}>
      <FlashList
        ref={ref}
        contentContainerStyle={{ paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET }}
        data={[...tiles, ...pictures]}
        getItemType={({ kind }) => kind}
        horizontal
        ItemSeparatorComponent={Gap}
        keyExtractor={({ id }) => id}
        ListFooterComponent={footer()}
        onEndReached={() =>
          hasMore && status === 'ready' && moreStatus === 'idle' ? loadMore() : false
        }
        onEndReachedThreshold={0.5}
        renderItem={renderTile}
        showsHorizontalScrollIndicator={false}
      />
    </View>
  );
}
