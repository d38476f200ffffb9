/*
 * Builds one horizontal row from four sources: an upload tile, the generated variants of the
 * selected picture, the generations still pending and the user's library. They are merged into a
 * single list of tagged entries, and the tag picks both how an entry is drawn and which views the
 * list may reuse for it. Presses go back to the caller, except on a failed generation, which
 * carries its own retry. The library controller holds the paging state that the footer and the end
 * of the list act on.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { Skeleton } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import type { ArtworkVariant, ProductArtwork } from '@/features/quick-design/artwork';
import { withoutRepeats } from '@/lib/joined-pages';

import type { ImageGenerationItem } from './pending-generations';
import { Thumbnail, Tile, TILE } from './rail-tiles';
import { BusyScrim, RetryCard } from './tool-cards';

/**
 * The kind tells TypeScript which payload an entry has, and is also the list's item type, so a
 * view is reused only within its kind.
 */
type RailItem =
  | { kind: 'upload'; id: string }
  | { kind: 'variant'; id: string; variant: ArtworkVariant; selected: boolean }
  | { kind: 'generation'; id: string; generation: ImageGenerationItem }
  | { kind: 'asset'; id: string; asset: UserAssetLibraryItem };

type ProductAssetRailProps = {
  /** None while no picture is selected. */
  artwork: ProductArtwork | undefined;
  /** What is still being made, for any picture. */
  generations: ImageGenerationItem[];
  library: UserAssetLibraryController;
  onUpload: () => void;
  onSelectVariant: (variantId: string) => void;
  onSelect: (item: UserAssetLibraryItem) => void;
};

const Gap = () => <View className="w-2" />;

/** Pictures for the product: what was made from the selected one, and the user's library. */
export function ProductAssetRail({
  artwork,
  generations,
  library,
  onUpload,
  onSelectVariant,
  onSelect,
}: ProductAssetRailProps) {
  const { _ } = useLingui();
  const { items, status, moreStatus, hasMore, loadMore } = library;
  // Cut-outs are left out here. Without a selected picture the list is empty, and the rest of the
  // row still shows.
  const generated = (artwork?.variants ?? []).filter(
    ({ kind }) => kind === 'template' || kind === 'style',
  );
  // The order here is the order on screen. The prefixes keep keys apart where sources share an id:
  // 7 becomes "variant:7", "task:7" or "asset:7". Repeats are dropped within the library only, so
  // a picture that is both a variant and a library item has two tiles.
  const entries: RailItem[] = [
    { kind: 'upload', id: 'upload' },
    ...generated.map((variant) => ({
      kind: 'variant' as const,
      id: `variant:${variant.id}`,
      variant,
      selected: variant.id === artwork?.selectedVariantId,
    })),
    ...generations.map((generation) => ({
      kind: 'generation' as const,
      id: `task:${generation.id}`,
      generation,
    })),
    ...withoutRepeats(items, ({ id }) => id).map((asset) => ({
      kind: 'asset' as const,
      id: `asset:${asset.id}`,
      asset,
    })),
  ];

  const draw = (item: RailItem) => {
    switch (item.kind) {
      case 'upload':
        return (
          <Tile
            className="border border-dashed border-muted-foreground"
            label={_('yqQobD' /* Add a picture */)}
            onPress={onUpload}
          >
            <Icon as={CloudArrowUpIcon} size={24} />
          </Tile>
        );
      case 'variant': {
        // An empty name falls back to the general label, so the tile is never without one. The
        // address is part of the recycling key, so a changed picture under the same id counts as a
        // new one.
        const { id, uri, name } = item.variant;
        return (
          <Tile
            label={name || _('JnY92U' /* Product picture */)}
            onPress={() => onSelectVariant(id)}
            selected={item.selected}
          >
            <Thumbnail recyclingKey={`variant:${id}:${uri}`} uri={uri} />
          </Tile>
        );
      }
      // Has its own component, as its look and whether it can be pressed depend on the state.
      case 'generation':
        return <GenerationTile generation={item.generation} />;
      case 'asset': {
        const { id, name, thumbnailUri } = item.asset;
        return (
          <Tile
            label={name || _('JnY92U' /* Product picture */)}
            onPress={() => onSelect(item.asset)}
          >
            <Thumbnail recyclingKey={`${id}:${thumbnailUri}`} uri={thumbnailUri} />
          </Tile>
        );
      }
    }
  };
  // Loading is tested first, so a retry replaces its card with the skeleton. Then a library that
  // failed as a whole goes before a failed further page.
  const footer = () => {
    if (status === 'loading' || moreStatus === 'loading') {
      return <Skeleton className="ml-2 h-20 w-24 rounded-media" />;
    }
    if (status === 'error') {
      const label = _('EksT37' /* Reload material library */);
      return <RetryCard label={label} onPress={() => void library.reload()} />;
    }
    if (moreStatus === 'error') {
      const label = _('pp9QoT' /* Load more materials again */);
      return <RetryCard label={label} onPress={() => void loadMore()} />;
    }
    return null;
  };
  // Keeping the visible position is turned off, so tiles that appear in front, such as a new
  // generation, push the row along instead of being scrolled out of sight. A failed page is not
  // asked for again by scrolling, because moreStatus must be 'idle'.
  return (
    <View className="h-20" testID="product-artwork-asset-strip">
      <FlashList
        contentContainerStyle={{ paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET }}
        data={entries}
        getItemType={({ kind }) => kind}
        horizontal
        ItemSeparatorComponent={Gap}
        keyExtractor={({ id }) => id}
        ListFooterComponent={footer()}
        maintainVisibleContentPosition={{ disabled: true }}
        onEndReached={() =>
          hasMore && status === 'ready' && moreStatus === 'idle' ? loadMore() : false
        }
        onEndReachedThreshold={0.5}
        renderItem={({ item }) => draw(item)}
        showsHorizontalScrollIndicator={false}
      />
    </View>
  );
}

/**
 * Shows the template's thumbnail and name, since the result is not there yet.
 */
function GenerationTile({ generation }: { generation: ImageGenerationItem }) {
  const { id, name, thumbnail, state, retry } = generation;
  const picture = <Thumbnail recyclingKey={`task:${id}`} uri={thumbnail.uri} />;
  // 'running' and 'finishing' look the same and take no press; it is a plain view with the role of
  // a progress bar.
  if (state !== 'error') {
    return (
      <View accessibilityLabel={name} accessible className={TILE} role="progressbar">
        {picture}
        <BusyScrim />
      </View>
    );
  }
  // Only a failed generation can be pressed, and the whole tile is the retry button.
  return (
    <Tile label={name} onPress={retry}>
      {picture}
      <View className="absolute inset-0 items-center justify-center bg-media-scrim">
        <Icon as={ArrowClockwiseIcon} className="text-media-foreground" size={24} />
      </View>
    </Tile>
  );
}
