import { useLingui } from '@lingui/react';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';

import { Icon } from '@/components/ui/icon';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import { GenerationCard } from '@/features/image-tools/generation-card';
import { LibraryRail, type RailTile } from '@/features/image-tools/library-rail';
import type { ImageGenerationItem } from '@/features/image-tools/pending-generations';
import { Thumbnail, Tile } from '@/features/image-tools/rail-tiles';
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
    render: () => (
      <Tile
        className="border border-dashed border-muted-foreground"
        label={_('yqQobD' /* Add an image */)}
        onPress={onUpload}
      >
        <Icon as={CloudArrowUpIcon} size={24} />
      </Tile>
    ),
  };
  const toTile = ({ id, uri, name }: ArtworkVariant): RailTile => ({
    id: `variant:${id}`,
    kind: 'variant',
    render: () => (
      <Tile
        label={name || _('JnY92U' /* Product image */)}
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
  // What was made from the selected picture is in the library as well.
  const generatedUrls = new Set(generated.map(({ libraryUrl }) => libraryUrl));
  const others = library.items.filter(({ thumbnailUri }) => !generatedUrls.has(thumbnailUri));
  const running = generations.map((generation) => ({
    id: `task:${generation.id}`,
    kind: 'generation',
    render: () => (
      <GenerationCard item={generation} testID={`product-generation-${generation.id}`} />
    ),
  }));
  return (
    <LibraryRail
      library={{ ...library, items: others }}
      onSelect={onSelect}
      retryMoreLabel={_('pp9QoT' /* Load more materials again */)}
      testID="product-artwork-asset-strip"
      tiles={[upload, ...generated.map(toTile), ...running]}
    />
  );
}
