import { useDeferredValue, useEffect } from 'react';
import { View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';

import { Portal } from '@/components/ui/portal';
import { openCreationAssetLibrary } from '@/features/creation/creation-session-store';
import type { ImageSegmentMode } from '@/features/creation/image-segment';
import { useUserAssetLibrary } from '@/features/creation/user-asset-library';
import { CutoutPanel } from '@/features/image-tools/cutout-panel';
import { ImageTemplateBatchButton } from '@/features/image-tools/image-template-controls';
import { TemplatePanel } from '@/features/image-tools/template-panel';
import { useCutOut } from '@/features/image-tools/use-cut-out';
import { useImageGenerators } from '@/features/image-tools/use-image-generators';
import { useStyleChoices, useTemplateChoices } from '@/features/image-tools/use-template-choices';
import {
  PRODUCT_ARTWORK_SOURCE_ID,
  productArtworkVariant,
  selectProductArtworkVariant,
} from '@/features/quick-design/artwork';
import { useDesignStore } from '@/features/quick-design/design-store';

import { ProductAssetRail } from './product-asset-rail';
import { productGenerations } from './product-generations';
import { picturesOfDesign } from './product-pictures';
import { ProductStylePanel } from './product-style-panel';

const RETURN_TO = '/quick-design';

export type ProductImageTool = 'cutout' | 'template' | 'pattern' | 'style';

type ProductImageToolsProps = {
  activeTool: ProductImageTool | null;
  /** Asks for another tool, as after a generation has begun. */
  onToolChange: (tool: ProductImageTool) => void;
};

/** Changes the selected picture of the design, or adds another one. */
export function ProductImageTools({ activeTool, onToolChange }: ProductImageToolsProps) {
  // Without its place, so that moving the picture renders nothing here.
  const selected = useDesignStore(
    useShallow(({ instancesBySide, activeSide, selectedInstanceId }) => {
      const found = instancesBySide[activeSide].find(({ id }) => id === selectedInstanceId);
      if (!found) return undefined;
      const { id, imageUri, productArtwork } = found;
      return { id, imageUri, productArtwork };
    }),
  );
  const designNumber = useDesignStore(({ _designNumber }) => _designNumber);
  const findTarget = picturesOfDesign(designNumber);
  const artwork = selected?.productArtwork;
  const picture = selected && { id: selected.id, originUri: selected.productArtwork.originUri };

  // All of it is asked for at once, so that it is there when its tab opens.
  const { cutOut, runningMode } = useCutOut({
    documentId: `design-${designNumber}`,
    findTarget,
    returnTo: RETURN_TO,
  });
  const library = useUserAssetLibrary();
  // What was made for the user is in their library, but comes from its work with an address alone.
  const ownAssetId =
    artwork &&
    !artwork.sourceAssetId &&
    library.items.find(({ source }) => source.uri === artwork.originUri)?.source.userAsset?.assetId;
  const selectedId = selected?.id;
  useEffect(() => {
    if (selectedId && ownAssetId) {
      useDesignStore.getState().setArtworkAsset(selectedId, ownAssetId);
    }
  }, [selectedId, ownAssetId]);
  // A new picture is drawn before anybody asks what suits it.
  const templates = useTemplateChoices(useDeferredValue(artwork?.sourceAssetId));
  const styles = useStyleChoices();
  const generations = productGenerations.usePendingGenerations();
  const generators = useImageGenerators({
    findTarget,
    returnTo: RETURN_TO,
    enqueue: productGenerations.enqueue,
    onEnqueued: () => onToolChange('pattern'),
  });

  const selectVariant = (variantId: string) => {
    if (!selected) return;
    const next = selectProductArtworkVariant(selected.productArtwork, variantId);
    useDesignStore.getState().setInstanceProductArtwork(selected.id, next);
  };
  const cutoutOf = (mode: ImageSegmentMode) =>
    artwork &&
    productArtworkVariant(artwork, mode === 'subject' ? 'subject-cutout' : 'background-cutout');
  const panels: Record<ProductImageTool, () => React.ReactNode> = {
    cutout: () => (
      <CutoutPanel
        cutouts={{ subject: cutoutOf('subject')?.uri, stamp: cutoutOf('stamp')?.uri }}
        onCutout={(mode) => picture && void cutOut(picture.id, picture.originUri, mode)}
        onShow={(which) =>
          selectVariant(
            which === 'source' ? PRODUCT_ARTWORK_SOURCE_ID : (cutoutOf(which)?.id ?? ''),
          )
        }
        segmentingMode={runningMode}
        shownUri={selected?.imageUri}
        sourceUri={artwork?.sourceUri}
        testIDPrefix="product-cutout"
      />
    ),
    template: () => (
      <>
        <TemplatePanel
          batchKey={templates.batchKey}
          choices={templates.choices}
          disabled={!picture}
          failed={templates.hasFailed}
          loading={templates.isLoading}
          onChoose={(choice) => picture && void generators.openTemplate(choice, picture)}
          onRetry={templates.retry}
          preparingId={generators.preparingId}
          testIDPrefix="product-template"
        />
        <Portal hostName="product-canvas-actions">
          <ImageTemplateBatchButton
            compact
            disabled={!picture}
            hasMore={templates.hasMore}
            loading={templates.isLoading}
            onPress={() => void templates.showOthers()}
            testID="product-template-batch-action"
          />
        </Portal>
      </>
    ),
    pattern: () => (
      <ProductAssetRail
        artwork={artwork}
        generations={generations}
        library={library}
        onSelect={(item) => {
          const { uri, userAsset } = library.select(item);
          useDesignStore.getState().addProductArtworkLayer(uri, userAsset?.assetId);
        }}
        onSelectVariant={selectVariant}
        onUpload={() => openCreationAssetLibrary('product-artwork')}
      />
    ),
    style: () => (
      <ProductStylePanel
        choices={styles.choices}
        disabled={!picture}
        failed={styles.hasFailed}
        families={styles.families}
        loading={styles.isLoading}
        onChoose={(choice) => picture && generators.openStyle(choice, picture)}
        onFamilyChange={styles.setFamily}
        onLoadMore={styles.loadMore}
        onRetry={styles.retry}
        selectedFamily={styles.family}
      />
    ),
  };
  return (
    <>
      {activeTool && (
        <View className="h-full justify-center" testID={`product-image-tool-${activeTool}`}>
          {panels[activeTool]()}
        </View>
      )}
      {generators.sheets}
    </>
  );
}
