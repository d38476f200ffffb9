import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import { LibraryRail, type RailTile } from '@/features/image-tools/library-rail';
import type { ImageGenerationItem } from '@/features/image-tools/pending-generations';
import { Thumbnail, Tile, TILE } from '@/features/image-tools/rail-tiles';
import { BusyScrim } from '@/features/image-tools/tool-cards';
import type { ArtworkVariant, ProductArtwork } from '@/features/quick-design/artwork';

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
  const upload: RailTile = {
    id: 'upload',
    kind: 'upload',
    draw: () => (
      <Tile
        className="border border-dashed border-muted-foreground"
        label={_('yqQobD' /* Add a picture */)}
        onPress={onUpload}
      >
        <Icon as={CloudArrowUpIcon} size={24} />
      </Tile>
    ),
  };
  const toTile = ({ id, uri, name }: ArtworkVariant): RailTile => ({
    id: `variant:${id}`,
    kind: 'variant',
    draw: () => (
      <Tile
        label={name || _('JnY92U' /* Product picture */)}
        onPress={() => onSelectVariant(id)}
        selected={id === artwork?.selectedVariantId}
      >
        <Thumbnail recyclingKey={`variant:${id}:${uri}`} uri={uri} />
      </Tile>
    ),
  });
  const generated = (artwork?.variants ?? []).filter(
    ({ kind }) => kind === 'template' || kind === 'style',
  );
  const running = generations.map((generation) => ({
    id: `task:${generation.id}`,
    kind: 'generation',
    draw: () => <GenerationTile generation={generation} />,
  }));
  return (
    <LibraryRail
      library={library}
      onSelect={onSelect}
      retryMoreLabel={_('pp9QoT' /* Load more materials again */)}
      testID="product-artwork-asset-strip"
      tiles={[upload, ...generated.map(toTile), ...running]}
    />
  );
}

function GenerationTile({ generation }: { generation: ImageGenerationItem }) {
  const { id, name, thumbnail, state, retry } = generation;
  const picture = <Thumbnail recyclingKey={`task:${id}`} uri={thumbnail.uri} />;
  if (state !== 'error') {
    return (
      <View accessibilityLabel={name} accessible className={TILE} role="progressbar">
        {picture}
        <BusyScrim />
      </View>
    );
  }
  return (
    <Tile label={name} onPress={retry}>
      {picture}
      <View className="absolute inset-0 items-center justify-center bg-media-scrim">
        <Icon as={ArrowClockwiseIcon} className="text-media-foreground" size={24} />
      </View>
    </Tile>
  );
}
