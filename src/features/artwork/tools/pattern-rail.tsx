import type { FlashListRef } from '@shopify/flash-list';
import { useLingui } from '@lingui/react';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';
import { useEffect, useRef } from 'react';

import { Icon } from '@/components/ui/icon';
import type {
  UserAssetLibraryController,
  UserAssetLibraryItem,
} from '@/features/creation/user-asset-library';
import { GenerationCard } from '@/features/image-tools/generation-card';
import { LibraryRail, type RailTile } from '@/features/image-tools/library-rail';
import type { ImageGenerationItem } from '@/features/image-tools/pending-generations';
import { Tile } from '@/features/image-tools/rail-tiles';

type ArtworkPatternRailProps = {
  generations: ImageGenerationItem[];
  library: UserAssetLibraryController;
  onUpload: () => void;
  onSelectAsset: (item: UserAssetLibraryItem) => void;
};

/** What can come onto the canvas as a new layer, after what is still being made. */
export function ArtworkPatternRail({
  generations,
  library,
  onUpload,
  onSelectAsset,
}: ArtworkPatternRailProps) {
  const { _ } = useLingui();
  const list = useRef<FlashListRef<RailTile>>(null);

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

  const upload: RailTile = {
    id: 'upload',
    kind: 'upload',
    render: () => (
      <Tile
        className="border border-dashed border-input bg-muted-surface"
        label={_('2zYfcX' /* Upload artwork */)}
        onPress={onUpload}
      >
        <Icon as={CloudArrowUpIcon} className="text-content-brand" size={24} />
      </Tile>
    ),
  };
  const running = generations.map((generation) => ({
    id: `task:${generation.id}`,
    kind: 'generation',
    render: () => (
      <GenerationCard item={generation} testID={`artwork-generation-${generation.id}`} />
    ),
  }));
  return (
    <LibraryRail
      ref={list}
      library={library}
      onSelect={onSelectAsset}
      retryMoreLabel={_('EksT37' /* Reload material library */)}
      testID="artwork-pattern-strip"
      tiles={[upload, ...running]}
    />
  );
}
