import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBarAction } from '@/components/ui/app-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import {
  APP_BAR_LAYOUT,
  MINIMUM_TOUCH_TARGET,
  SIZE_TOKENS,
  SPACING_TOKENS,
} from '@/components/ui/tokens';
import { openCreationAssetLibrary } from '@/features/creation/creation-session-store';
import { EditorHistoryControls, TouchShield } from '@/features/image-tools/editor-canvas-actions';
import { ImageTemplateBatchButton } from '@/features/image-tools/image-template-controls';
import { useStyleChoices, useTemplateChoices } from '@/features/image-tools/use-template-choices';
import { useRestartHold } from '@/lib/restart-hold';
import { useGoBack } from '@/navigation/go-back';
import { Page } from '@/navigation/page';

import { artworkGenerations } from './artwork-pictures';
import { useArtworkEditorStore } from './artwork-store';
import { ArtworkCanvas } from './canvas/artwork-canvas';
import type { Size } from './canvas/snapping';
import { getArtworkRatioValue } from './document';
import { ArtworkExportedState, type ArtworkPrintProduct } from './export/exported-state';
import { useArtworkExport } from './export/use-artwork-export';
import { useMeasuredImages } from './measured-images';
import { type ArtworkTool, ArtworkToolPanel } from './tools/artwork-tool-panel';
import { useArtworkSource, usePendingLayer } from './use-artwork-source';

type ArtworkEditorScreenProps = {
  printProducts?: ArtworkPrintProduct[];
  printProductsLoading?: boolean;
};

const MARGIN = 2 * (SPACING_TOKENS.panelInset + SPACING_TOKENS.sectionGap);

/** As large as the room allows, in the shape of the finished picture. */
export function artworkCanvasSize(room: Size, aspect: number): Size {
  const [width, height] = [Math.max(0, room.width - MARGIN), Math.max(0, room.height - MARGIN)];
  const widest = Math.min(width, SIZE_TOKENS.artworkCanvas);
  return widest / aspect > height
    ? { width: height * aspect, height }
    : { width: widest, height: widest / aspect };
}

/** Undo and redo over the lower edge of the room. */
const CONTROLS = 12 + MINIMUM_TOUCH_TARGET;
/** How far the buttons at the corners of a layer reach out of the canvas. */
const CORNERS = MINIMUM_TOUCH_TARGET / 2;

/**
 * What has to stay free below the canvas, so that in a low room the lower corners of a layer do not
 * lie under the controls.
 */
export function roomBelowCanvas(roomHeight: number, canvasHeight: number): number {
  const margin = (roomHeight - canvasHeight) / 2;
  const missing = Math.max(0, CONTROLS + CORNERS - margin);
  return 2 * Math.min(missing, Math.max(0, margin - CORNERS));
}

const { undo, redo } = useArtworkEditorStore.getState();

/** Several pictures become one: with layers on a canvas, and tools for the selected one. */
export function ArtworkEditorScreen({
  printProducts = [],
  printProductsLoading = false,
}: ArtworkEditorScreenProps) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const goBack = useGoBack();
  const source = useArtworkSource();
  usePendingLayer();

  const layers = useArtworkEditorStore((state) => state.layers);
  const selectedLayerId = useArtworkEditorStore((state) => state.selectedLayerId);
  const ratio = useArtworkEditorStore((state) => state.ratio);
  const defaultAspectRatio = useArtworkEditorStore((state) => state.defaultAspectRatio);
  const sourceKey = useArtworkEditorStore((state) => state.sourceKey);
  const exporting = useArtworkEditorStore((state) => state.exporting);
  const canUndo = useArtworkEditorStore((state) => state.historyIndex > 0);
  const canRedo = useArtworkEditorStore((state) => state.historyIndex < state.history.length - 1);
  useRestartHold(layers.length > 0);

  const [tool, setTool] = useState<ArtworkTool>('cutout');
  const [room, setRoom] = useState<Size>({ width: 0, height: 0 });
  const images = useMeasuredImages(sourceKey);
  const selectedIndex = layers.findIndex(({ id }) => id === selectedLayerId);
  const selected = layers[selectedIndex];
  const templates = useTemplateChoices(selected?.sourceAssetId ?? undefined);
  const styles = useStyleChoices();
  // Also while the finished picture shows.
  const generations = artworkGenerations.usePendingGenerations();
  const finished = useArtworkExport(source, images);

  if (finished.result) {
    return (
      <ArtworkExportedState
        {...finished.actions}
        bottomInset={insets.bottom}
        printProducts={printProducts}
        printProductsLoading={printProductsLoading}
        result={finished.result}
        topInset={insets.top}
      />
    );
  }
  const canvas = artworkCanvasSize(room, getArtworkRatioValue(ratio, defaultAspectRatio));
  const below = roomBelowCanvas(room.height, canvas.height);
  // Between the corners of a layer, where there is no room below them.
  const isLow = (room.height - canvas.height + below) / 2 < CONTROLS + CORNERS;
  return (
    <Page
      leading={
        <AppBarAction
          accessibilityLabel={_('NafAZb' /* Close the editor */)}
          edge="leading"
          onPress={goBack}
        >
          <Icon as={XIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      }
      title={_('QYL8gW' /* Artwork */)}
      trailing={
        <Button
          accessibilityState={{ busy: exporting }}
          className="min-h-12"
          disabled={exporting || layers.length === 0}
          onPress={finished.run}
          size="sm"
        >
          {exporting && <Spinner size="sm" />}
          <ButtonLabel>{_('v6FJm2' /* Done */)}</ButtonLabel>
        </Button>
      }
    >
      <View
        className="flex-1 overflow-hidden"
        onLayout={({ nativeEvent: { layout } }) =>
          setRoom({ width: layout.width, height: layout.height })
        }
        testID="artwork-workspace"
      >
        {canvas.width > 0 && (
          <ArtworkCanvas
            {...canvas}
            images={images}
            onEmptyPress={() => openCreationAssetLibrary('artwork-layer')}
            roomBelow={below}
            selectedLayerNumber={selectedIndex + 1}
            viewportHeight={room.height - below}
            viewportWidth={room.width}
          />
        )}
        <View
          className={cn('absolute bottom-3', isLow ? 'self-center' : 'left-3')}
          pointerEvents="box-none"
          testID="artwork-history-controls"
        >
          <EditorHistoryControls canRedo={canRedo} canUndo={canUndo} onRedo={redo} onUndo={undo} />
        </View>
        {tool === 'template' && (
          <View className="absolute right-page-gutter bottom-3" pointerEvents="box-none">
            <TouchShield>
              <ImageTemplateBatchButton
                disabled={!selected}
                hasMore={templates.hasMore}
                loading={templates.isLoading}
                onPress={() => void templates.showOthers()}
                testID="artwork-template-batch-action"
              />
            </TouchShield>
          </View>
        )}
      </View>
      <ArtworkToolPanel
        generations={generations}
        onToolChange={setTool}
        selected={selected}
        styles={styles}
        templates={templates}
        tool={tool}
      />
      <View style={{ height: Math.max(insets.bottom, SPACING_TOKENS.contentGap) }} />
    </Page>
  );
}
