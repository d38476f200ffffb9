/*
 * Connects the panels for a design's pictures to the design store. The active tool picks the
 * panel, the selected instance supplies its artwork, and changes are written back through the
 * store's own actions. Cut-outs run through a hook tied to the current design, and library
 * pictures are added as new layers rather than replacing the selected one.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';
import { openCreationAssetLibrary } from '@/features/creation/creation-session-store';
import { useUserAssetLibrary } from '@/features/creation/user-asset-library';
import { selectProductArtworkVariant } from '@/features/quick-design/artwork';
import { useDesignStore } from '@/features/quick-design/design-store';

import { ProductAssetRail } from './product-asset-rail';
import { ProductCutoutPanel } from './product-cutout-panel';
import { picturesOfDesign } from './product-pictures';
import { useCutOut } from './use-cut-out';

export type ProductImageTool = 'cutout' | 'template' | 'pattern' | 'style';

type ProductImageToolsProps = {
  activeTool: ProductImageTool | null;
  /** Asks for another tool, as after a generation has begun. */
  onToolChange: (tool: ProductImageTool) => void;
};

/** Changes the selected picture of the design, or adds another one. */
export function ProductImageTools({ activeTool }: ProductImageToolsProps) {
  const { _ } = useLingui();
  // Searches only the active side, so a selected id that is not on it gives undefined, as does no
  // selection.
  const selected = useDesignStore(({ instancesBySide, activeSide, selectedInstanceId }) =>
    instancesBySide[activeSide].find(({ id }) => id === selectedInstanceId),
  );
  // Part of the cut-out hook's key and of its picture lookup, so both refer to the same design.
  const designNumber = useDesignStore(({ _designNumber }) => _designNumber);
  const { cutOut, runningMode } = useCutOut(
    `design-${designNumber}`,
    picturesOfDesign(designNumber),
  );
  // Asked for at once, so that the pictures are there when their tab opens.
  const library = useUserAssetLibrary();
  // Comes after the hooks, which React needs to run in the same order at each render. It also
  // means that the library is read while no tool is open.
  if (!activeTool) return null;

  const artwork = selected?.productArtwork;
  // Works out the artwork with the chosen variant and stores it on the instance. Without a
  // selected picture it does nothing.
  const selectVariant = (variantId: string) => {
    if (!selected) return;
    const next = selectProductArtworkVariant(selected.productArtwork, variantId);
    // getState is enough inside a handler: it calls the action without subscribing the component
    // to more of the store.
    useDesignStore.getState().setInstanceProductArtwork(selected.id, next);
  };
  return (
    <View className="h-full justify-center" testID={`product-image-tool-${activeTool}`}>
      {activeTool === 'cutout' ? (
        <ProductCutoutPanel
          artwork={artwork}
          onCutout={(mode) =>
            selected && void cutOut(selected.id, selected.productArtwork.originUri, mode)
          }
          onSelect={selectVariant}
          segmentingMode={runningMode}
          selectedUri={selected?.imageUri}
        />
      ) : activeTool === 'pattern' ? (
        <ProductAssetRail
          artwork={artwork}
          library={library}
          onSelect={(item) => {
            // userAsset can be missing, in which case the layer is added without an asset id.
            const { uri, userAsset } = library.select(item);
            useDesignStore.getState().addProductArtworkLayer(uri, userAsset?.assetId);
          }}
          onSelectVariant={selectVariant}
          onUpload={() => openCreationAssetLibrary('product-artwork')}
        />
      ) : (
        <Typography align="center" color="muted" type="body-sm">
          {_('a4Ta_V' /* Coming soon */)}
        </Typography>
      )}
    </View>
  );
}
