import { View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { MOTION_TOKENS } from '@/components/ui/tokens';
import { openCreationAssetLibrary } from '@/features/creation/creation-session-store';
import type { ImageSegmentMode } from '@/features/creation/image-segment';
import { useUserAssetLibrary } from '@/features/creation/user-asset-library';
import { type CreationTool, CreationToolTabs } from '@/features/image-tools/creation-tool-tabs';
import { CutoutPanel } from '@/features/image-tools/cutout-panel';
import type { ImageGenerationItem } from '@/features/image-tools/pending-generations';
import { TemplatePanel } from '@/features/image-tools/template-panel';
import { useCutOutRun } from '@/features/image-tools/use-cut-out';
import { useImageGenerators } from '@/features/image-tools/use-image-generators';
import type {
  useStyleChoices,
  useTemplateChoices,
} from '@/features/image-tools/use-template-choices';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

import { artworkGenerations, findLayer } from '../artwork-pictures';
import { useArtworkEditorStore } from '../artwork-store';
import {
  type ArtworkLayer,
  resolveArtworkCutoutResultUri,
  resolveArtworkProcessingSourceUri,
} from '../document';
import { ArtworkPatternRail } from './pattern-rail';
import { RatioOptions } from './ratio-options';
import { ArtworkStylePanel } from './style-panel';

const RETURN_TO = '/artwork-editor';

export type ArtworkTool = CreationTool<'artwork'>;

type ArtworkToolPanelProps = {
  tool: ArtworkTool;
  onToolChange: (tool: ArtworkTool) => void;
  /** None disables the tools that change a layer. */
  selected: ArtworkLayer | undefined;
  templates: ReturnType<typeof useTemplateChoices>;
  styles: ReturnType<typeof useStyleChoices>;
  generations: ImageGenerationItem[];
};

const CHANGED = {
  template: () => i18n._('PKUXdA' /* The layer has changed. Choose the template again. */),
  style: () => i18n._('friMn7' /* The layer has changed. Choose the style again. */),
};

const { addLayer, selectLayerImage, selectLayerUri, setRatio } = useArtworkEditorStore.getState();

/** What can be done with the selected layer, and what else can come onto the canvas. */
export function ArtworkToolPanel({
  tool,
  onToolChange,
  selected,
  templates,
  styles,
  generations,
}: ArtworkToolPanelProps) {
  const ratio = useArtworkEditorStore((state) => state.ratio);
  const defaultAspectRatio = useArtworkEditorStore((state) => state.defaultAspectRatio);
  const segmentingMode = useArtworkEditorStore((state) => state.segmentingMode);
  const cutOut = useArtworkCutOut();
  // Asked for at once, so that it is there when its tab opens.
  const library = useUserAssetLibrary();
  const generators = useImageGenerators({
    findTarget: findLayer,
    returnTo: RETURN_TO,
    enqueue: artworkGenerations.enqueue,
    onEnqueued: () => onToolChange('pattern'),
    changedText: CHANGED,
    prepareFailure: 'Failed to prepare artwork for template editor',
    styleFailure: 'Artwork style task creation failed',
  });

  const picture = selected && { id: selected.id, originUri: selected.sourceUri };
  const source = selected && resolveArtworkProcessingSourceUri(selected, 'cutout');
  const cutoutOf = (kind: 'cutout' | 'patternCutout') =>
    selected && source && resolveArtworkCutoutResultUri(selected, kind, source);
  const panels: Record<ArtworkTool, () => React.ReactNode> = {
    cutout: () => (
      <CutoutPanel
        cutouts={{ subject: cutoutOf('cutout'), stamp: cutoutOf('patternCutout') }}
        onCutout={(mode) => selected && void cutOut(selected, mode)}
        onShow={(which) => {
          if (!selected || !source) return;
          if (which === 'source') selectLayerUri(selected.id, source);
          else selectLayerImage(selected.id, which === 'subject' ? 'cutout' : 'patternCutout');
        }}
        segmentingMode={segmentingMode}
        shownUri={selected?.uri}
        sourceUri={source}
        testIDPrefix="artwork-cutout"
      />
    ),
    size: () => (
      <RatioOptions defaultAspectRatio={defaultAspectRatio} onChange={setRatio} ratio={ratio} />
    ),
    template: () => (
      <TemplatePanel
        batchKey={templates.batchKey}
        choices={templates.choices}
        disabled={!picture}
        failed={templates.hasFailed}
        loading={templates.isLoading}
        onChoose={(choice) => {
          // One at a time, as the first one's sheet is about to open.
          if (picture && !generators.preparingId) void generators.openTemplate(choice, picture);
        }}
        onRetry={templates.retry}
        preparingId={generators.preparingId}
        testIDPrefix="artwork-template"
      />
    ),
    pattern: () => (
      <ArtworkPatternRail
        generations={generations}
        library={library}
        onSelectAsset={(item) => addLayer(library.select(item))}
        onUpload={() => openCreationAssetLibrary('artwork-layer')}
      />
    ),
    style: () => (
      <ArtworkStylePanel
        disabled={!picture}
        onChoose={(choice) => picture && generators.openStyle(choice, picture)}
        styles={styles}
      />
    ),
  };
  return (
    <View className="bg-background">
      <Animated.View
        key={tool}
        className="justify-center"
        entering={FadeIn.duration(MOTION_TOKENS.transition)}
        style={{ height: tool === 'style' ? 160 : 112 }}
        testID={`artwork-tool-${tool}`}
      >
        {panels[tool]()}
      </Animated.View>
      <CreationToolTabs activeTool={tool} mode="artwork" onToolChange={onToolChange} />
      {generators.sheets}
    </View>
  );
}

/**
 * One at a time in a document. The document knows of it, not the screen, which may be closed and
 * opened again meanwhile; another document has its own.
 */
function useArtworkCutOut() {
  const run = useCutOutRun(
    { documentId: 'artwork', findTarget: findLayer, returnTo: RETURN_TO },
    (details) => getLogger('EDITOR').error('Artwork segmentation failed', details),
  );
  return async ({ id, sourceUri }: ArtworkLayer, mode: ImageSegmentMode) => {
    const { segmentingLayerId, setSegmentingLayer } = useArtworkEditorStore.getState();
    if (segmentingLayerId !== null) return;
    setSegmentingLayer(id, mode);
    await run(id, sourceUri, mode);
    if (useArtworkEditorStore.getState().segmentingLayerId === id) setSegmentingLayer(null);
  };
}
