import { useState } from 'react';

import { useArtworkEditorStore } from './artwork-store';
import { computeArtworkLayerFrame, type Size } from './canvas/snapping';
import { type ArtworkLayer, isPositive } from './document';

type Measured = Size & { uri: string };

export type MeasuredImages = ReturnType<typeof useMeasuredImages>;

/** How large the pictures of the layers are, as far as they have been loaded, and which never were. */
export function useMeasuredImages(sourceKey: string | null) {
  const [session, setSession] = useState(sourceKey);
  const [sizes, setSizes] = useState<Record<string, Measured>>({});
  const [failed, setFailed] = useState<readonly string[]>([]);
  if (session !== sourceKey) {
    setSession(sourceKey);
    setSizes({});
    setFailed([]);
  }

  const frameOf = (layer: ArtworkLayer, canvas: Size): Size => {
    const { imageWidth, imageHeight } = layer;
    const measured = sizes[layer.id];
    const known =
      measured?.uri === layer.uri
        ? measured.width / measured.height
        : imageWidth && imageHeight
          ? imageWidth / imageHeight
          : null;
    return computeArtworkLayerFrame({
      canvasWidth: canvas.width,
      canvasHeight: canvas.height,
      imageAspectRatio: known,
    });
  };

  function noteSize(layerId: string, uri: string, { width, height }: Size): void {
    const layer = useArtworkEditorStore.getState().layers.find(({ id }) => id === layerId);
    if (!isPositive(width) || !isPositive(height) || layer?.uri !== uri) return;
    setFailed((uris) => (uris.includes(uri) ? uris.filter((each) => each !== uri) : uris));
    // The first size stays: Android tells that of a copy, which is made for the size of the view.
    setSizes((all) =>
      all[layerId]?.uri === uri ? all : { ...all, [layerId]: { uri, width, height } },
    );
  }
  const noteFailure = (_layerId: string, uri: string) =>
    setFailed((uris) => (uris.includes(uri) ? uris : [...uris, uri]));

  return { frameOf, noteSize, noteFailure, hasFailed: (uri: string) => failed.includes(uri) };
}
