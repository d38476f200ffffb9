import { View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { MOTION_TOKENS } from '@/components/ui/tokens';
import { openCreationAssetLibrary } from '@/features/creation/creation-session-store';
import { useUserAssetLibrary } from '@/features/creation/user-asset-library';
import { type CreationTool, CreationToolTabs } from '@/features/image-tools/creation-tool-tabs';
import { CutoutPanel } from '@/features/image-tools/cutout-panel';
import { ProductAssetRail } from '@/features/image-tools/product-asset-rail';
import { ProductStylePanel } from '@/features/image-tools/product-style-panel';
import { ProductTemplatePanel } from '@/features/image-tools/product-template-panel';
import { useCutOut } from '@/features/image-tools/use-cut-out';
import { useImageGenerators } from '@/features/image-tools/use-image-generators';
import {
  type useTemplateChoices,
  useStyleChoices,
} from '@/features/image-tools/use-template-choices';
import { i18n } from '@/lib/i18n/i18n';

import { artworkGenerations, findLayer } from '../artwork-pictures';
import { useArtworkEditorStore } from '../artwork-store';
import {
  type ArtworkLayer,
  resolveArtworkCutoutResultUri,
  resolveArtworkProcessingSourceUri,
} from '../document';
import { RatioOptions } from './ratio-options';

export type ArtworkTool = CreationTool<'artwork'>;

type ArtworkToolPanelProps = {
  tool: ArtworkTool;
  onToolChange: (tool: ArtworkTool) => void;
  /** None disables the tools that change a layer. */
  selected: ArtworkLayer | undefined;
  templates: ReturnType<typeof useTemplateChoices>;
};

const CHANGED = {
  template: () => i18n._('PKUXdA' /* The layer has changed. Choose the template again. */),
  style: () => i18n._('friMn7' /* The layer has changed. Choose the style again. */),
};

/** What can be done with the selected layer, and what else can come onto the canvas. */
export function ArtworkToolPanel({
  tool,
  onToolChange,
  selected,
  templates,
}: ArtworkToolPanelProps) {
  const ratio = useArtworkEditorStore((state) => state.ratio);
  const defaultAspectRatio = useArtworkEditorStore((state) => state.defaultAspectRatio);
  const { addLayer, selectLayerImage, selectLayerUri, setRatio } = useArtworkEditorStore.getState();
  // All of it is asked for at once, so that it is there when its tab opens.
  const { cutOut, runningMode } = useCutOut('artwork', findLayer);
  const library = useUserAssetLibrary();
  const styles = useStyleChoices();
  const generations = artworkGenerations.usePendingGenerations();
  const generators = useImageGenerators({
    findTarget: findLayer,
    returnTo: '/artwork-editor',
    enqueue: artworkGenerations.enqueue,
    onEnqueued: () => onToolChange('pattern'),
    changedText: CHANGED,
  });

  const picture = selected && { id: selected.id, originUri: selected.sourceUri };
  const source = selected && resolveArtworkProcessingSourceUri(selected, 'cutout');
  const cutoutOf = (kind: 'cutout' | 'patternCutout') =>
    selected && source && resolveArtworkCutoutResultUri(selected, kind, source);
  const panels: Record<ArtworkTool, () => React.ReactNode> = {
    cutout: () => (
      <CutoutPanel
        cutouts={{ subject: cutoutOf('cutout'), stamp: cutoutOf('patternCutout') }}
        onCutout={(mode) => picture && void cutOut(picture.id, picture.originUri, mode)}
        onShow={(which) => {
          if (!selected || !source) return;
          if (which === 'source') selectLayerUri(selected.id, source);
          else selectLayerImage(selected.id, which === 'subject' ? 'cutout' : 'patternCutout');
        }}
        segmentingMode={runningMode}
        shownUri={selected?.uri}
        sourceUri={source}
      />
    ),
    size: () => (
      <RatioOptions defaultAspectRatio={defaultAspectRatio} onChange={setRatio} ratio={ratio} />
    ),
    template: () => (
      <ProductTemplatePanel
        batchKey={templates.batchKey}
        choices={templates.choices}
        disabled={!picture}
        failed={templates.hasFailed}
        loading={templates.isLoading}
        onChoose={(choice) => picture && void generators.openTemplate(choice, picture)}
        onRetry={templates.retry}
        preparingId={generators.preparingId}
      />
    ),
    pattern: () => (
      <ProductAssetRail
        artwork={undefined}
        generations={generations}
        library={library}
        onSelect={(item) => addLayer(library.select(item))}
        onSelectVariant={() => {}}
        onUpload={() => openCreationAssetLibrary('artwork-layer')}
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
    <View className="bg-background">
      <Animated.View
        key={tool}
        className="justify-center"
        entering={FadeIn.duration(MOTION_TOKENS.transition)}
        style={{ height: tool === 'style' ? 132 : 112 }}
        testID={`artwork-tool-${tool}`}
      >
        {panels[tool]()}
      </Animated.View>
      <CreationToolTabs activeTool={tool} mode="artwork" onToolChange={onToolChange} />
      {generators.sheets}
    </View>
  );
}
