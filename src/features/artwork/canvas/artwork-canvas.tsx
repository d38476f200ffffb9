/*
 * Joins the layers from the editor store, the viewport's gestures and the snap lines into one
 * editing surface. The viewport hook supplies the zoom, the gestures and the animated style; the
 * style moves the whole canvas, while the rest goes down to each layer view. One shared guide
 * value goes to the layer views and to the overlay that draws the lines, and an effect here
 * empties it. During an export the layers are shown as unselected and the overlay is left out.
 */
import { useLingui } from '@lingui/react';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useSharedValue } from 'react-native-reanimated';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { useArtworkEditorStore } from '../artwork-store';
import type { MeasuredImages } from '../measured-images';
import { ArtworkAlignmentGuides } from './alignment-guides';
import { ArtworkLayerView } from './layer-view';
import { type ArtworkAlignmentGuideState, getArtworkSnapBounds, type Size } from './snapping';
import { ArtworkTransparencyGrid } from './transparency-grid';
import { useArtworkViewport } from './viewport';

type ArtworkCanvasProps = Size & {
  /** The room in whose middle the canvas lies; `roomBelow` comes below it. */
  viewportWidth: number;
  viewportHeight: number;
  /**
   * Applied as bottom padding, so the canvas is centred in what remains above and moves up by half
   * of this value.
   */
  roomBelow: number;
  /**
   * Gives each layer's frame on the canvas, for drawing as well as for the snap bounds, so that
   * the two agree.
   */
  images: MeasuredImages;
  /** Counted from 1; 0 without a selection. */
  selectedLayerNumber: number;
  /**
   * Called by the upload button, which is there only while the canvas has no layers.
   */
  onEmptyPress: () => void;
};

/** The layers on their canvas, to be chosen, moved, turned and removed with the fingers. */
export function ArtworkCanvas({
  width,
  height,
  viewportWidth,
  viewportHeight,
  roomBelow,
  images,
  selectedLayerNumber,
  onEmptyPress,
}: ArtworkCanvasProps) {
  const { _ } = useLingui();
  const layers = useArtworkEditorStore((state) => state.layers);
  const selectedLayerId = useArtworkEditorStore((state) => state.selectedLayerId);
  const exporting = useArtworkEditorStore((state) => state.exporting);
  const sourceKey = useArtworkEditorStore((state) => state.sourceKey);
  const selectLayer = useArtworkEditorStore((state) => state.selectLayer);
  // A shared value, so that gesture worklets can write it during a drag and the overlay can follow
  // without a render. Null means no lines.
  const guides = useSharedValue<ArtworkAlignmentGuideState>(null);
  // Panning with a single finger is allowed only while nothing is selected, which leaves one
  // finger for the selected layer.
  const { gesture, gestures, view, isShared, animatedStyle } = useArtworkViewport({
    canvasWidth: width,
    canvasHeight: height,
    viewportWidth,
    viewportHeight,
    exporting,
    allowSingleFingerPan: selectedLayerId === null,
    sessionKey: sourceKey,
  });
  // Lines are worked out for one arrangement of layers on a canvas of one size. After a stored
  // change, another selection or a resize they could lie in the wrong place, so they are cleared.
  // The shared value keeps its identity between renders and never triggers this by itself.
  useEffect(
    () => guides.set(null),
    [layers, selectedLayerId, exporting, sourceKey, width, height, guides],
  );

  const canvas = { width, height };
  // Decides what is shown as selected. The store's own selection is left alone during an export,
  // so it shows again afterwards, and `selectedLayerId` still governs panning and the snap
  // targets.
  const activeId = exporting ? null : selectedLayerId;
  // The bounds that the selected layer can snap to. It is left out itself, as it would otherwise
  // be drawn to its own stored place, and so are layers with no opacity, whose lines would point
  // at nothing visible. Translations are fractions of the canvas, counted from its middle: with a
  // width of 300, a `translateX` of 0.1 gives 150 + 30 = 180.
  const snapTargets = layers
    .filter(({ id, opacity }) => id !== selectedLayerId && opacity > 0)
    .map((layer) =>
      getArtworkSnapBounds({
        ...images.frameOf(layer, canvas),
        centerX: width / 2 + layer.translateX * width,
        centerY: height / 2 + layer.translateY * height,
        scale: layer.scale,
        rotation: layer.rotation,
      }),
    );
  // The order matters for touches: the deselecting button comes first and lies beneath, so it gets
  // only what nothing above takes, and the `box-none` wrappers let touches through where they have
  // no child. The capture view holds the layers alone; grid, guides, label and upload button are
  // outside it and have to stay there to keep out of its content. `collapsable={false}` keeps the
  // native view that the gesture detector attaches to.
  return (
    <GestureDetector gesture={gesture}>
      <View
        className="flex-1 items-center justify-center"
        collapsable={false}
        style={{ paddingBottom: roomBelow }}
        testID="artwork-canvas-viewport"
      >
        <Pressable
          accessibilityLabel={_('YdtzpW' /* Deselect */)}
          disabled={activeId === null}
          onPress={() => selectLayer(null)}
          role="button"
          style={StyleSheet.absoluteFill}
        />
        <Animated.View
          className="rounded-media border border-border bg-card p-2 shadow-sm"
          pointerEvents="box-none"
          style={animatedStyle}
          testID="artwork-canvas-view-transform"
        >
          <View pointerEvents="box-none" style={canvas}>
            <ArtworkTransparencyGrid {...canvas} />
            <View
              pointerEvents="box-none"
              style={StyleSheet.absoluteFill}
              testID="artwork-canvas-capture"
            >
              {layers.map((layer, index) => (
                <ArtworkLayerView
                  key={layer.id}
                  accessibilityLabel={_('V0zN3b' /* Layer {selectedLayerNumber} */, {
                    selectedLayerNumber: index + 1,
                  })}
                  canvas={canvas}
                  frame={images.frameOf(layer, canvas)}
                  guides={guides}
                  images={images}
                  interactionEnabled={!exporting}
                  isShared={isShared}
                  layer={layer}
                  selected={layer.id === activeId}
                  snapTargets={snapTargets}
                  view={view}
                  viewportGestures={gestures}
                />
              ))}
            </View>
            {activeId !== null && (
              <ArtworkAlignmentGuides
                guides={guides}
                selectedLayerId={activeId}
                view={view}
                {...canvas}
              />
            )}
          </View>
          {selectedLayerNumber > 0 && (
            // In the middle, because a layer as large as the canvas has its buttons at the corners.
            <View className="absolute inset-x-3 top-3 items-center" pointerEvents="none">
              <View className="rounded-full bg-card px-1.5">
                <Typography color="muted" numberOfLines={1} type="body-xs">
                  {_('V0zN3b' /* Layer {selectedLayerNumber} */, { selectedLayerNumber })}
                </Typography>
              </View>
            </View>
          )}
          {layers.length === 0 && (
            <Pressable
              className="absolute inset-2 items-center justify-center gap-2 active:opacity-pressed"
              onPress={onEmptyPress}
              role="button"
            >
              <View className="size-10 items-center justify-center rounded-full border border-dashed border-input bg-card">
                <Icon as={PlusIcon} className="text-muted-foreground" />
              </View>
              <Typography className="text-sm" color="muted" weight="semibold">
                {_('2zYfcX' /* Upload artwork */)}
              </Typography>
            </Pressable>
          )}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}
