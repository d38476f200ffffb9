import type { FlashListRef } from '@shopify/flash-list';
import { useLingui } from '@lingui/react';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { Skeleton } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import type { ImageGenerationItem } from '@/features/image-tools/pending-generations';
import { Thumbnail, Tile } from '@/features/image-tools/rail-tiles';
import { RetryCard } from '@/features/image-tools/tool-cards';
import { withoutRepeats } from '@/lib/joined-pages';

import { GenerationCard } from './generation-card';

type PatternRailItem =
  | { kind: 'upload'; id: string }
  | { kind: 'generation'; id: string; generation: ImageGenerationItem }
  | { kind: 'asset'; id: string; asset: UserAssetLibraryItem };

type ArtworkPatternRailProps = {
  generations: ImageGenerationItem[];
  library: UserAssetLibraryController;
  onUpload: () => void;
  onSelectAsset: (item: UserAssetLibraryItem) => void;
};

const Gap = () => <View className="w-2" />;

/** What can come onto the canvas as a new layer, after what is still being made. */
export function ArtworkPatternRail({
  generations,
  library,
  onUpload,
  onSelectAsset,
}: ArtworkPatternRailProps) {
  const { _ } = useLingui();
  const { items, status, moreStatus, hasMore, loadMore } = library;
  const list = useRef<FlashListRef<PatternRailItem>>(null);

  // The newest one comes first, and the user has just asked for it.
  const seen = useRef<string[]>([]);
  const generationIds = generations.map(({ id }) => id).join('\n');
  useEffect(() => {
    const ids = generationIds ? generationIds.split('\n') : [];
    if (ids[0] && !seen.current.includes(ids[0])) {
      list.current?.scrollToOffset({ offset: 0, animated: false });
    }
    seen.current = ids;
  }, [generationIds]);

  const entries: PatternRailItem[] = [
    { kind: 'upload', id: 'upload' },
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
  const draw = (item: PatternRailItem) => {
    switch (item.kind) {
      case 'upload':
        return (
          <Tile
            className="border border-dashed border-input bg-muted-surface"
            label={_('2zYfcX' /* Upload artwork */)}
            onPress={onUpload}
          >
            <Icon as={CloudArrowUpIcon} className="text-content-brand" size={24} />
          </Tile>
        );
      case 'generation':
        return <GenerationCard item={item.generation} />;
      case 'asset': {
        const { id, name, thumbnailUri } = item.asset;
        return (
          <Tile
            label={name || _('JnY92U' /* Product picture */)}
            onPress={() => onSelectAsset(item.asset)}
          >
            <Thumbnail recyclingKey={`${id}:${thumbnailUri}`} uri={thumbnailUri} />
          </Tile>
        );
      }
    }
  };
  const footer = () => {
    if (status === 'error' || moreStatus === 'error') {
      const retry = moreStatus === 'error' ? loadMore : library.reload;
      return (
        <RetryCard label={_('EksT37' /* Reload material library */)} onPress={() => void retry()} />
      );
    }
    const isLoading = status === 'loading' || moreStatus === 'loading';
    return isLoading ? <Skeleton className="ml-2 h-20 w-24 rounded-media" /> : null;
  };
  return (
    <View className="h-20" testID="artwork-pattern-strip">
      <FlashList
        ref={list}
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
