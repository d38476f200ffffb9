import type { CreationSource } from '@/features/creation/creation-source';
import type { ArtworkExportResult } from '@/features/creation/creation-session-store';
import { drawOneByOne } from '@/features/pictures/draw-one-by-one';
import { makeSurface, saveSurface } from '@/features/pictures/draw-to-file';
import { disposableFolder } from '@/lib/disposable-folders';

import { useArtworkEditorStore } from '../artwork-store';
import { type ArtworkDocument, type ArtworkLayer, getArtworkExportSize } from '../document';
import type { MeasuredImages } from '../measured-images';

/** Not the folder of the designs, which is emptied when another design begins. */
const FOLDER = disposableFolder('creation-images');

/** Draws the layers at full size, as they lie on the canvas, on nothing. */
export async function drawArtwork(
  { layers, ratio, defaultAspectRatio }: ArtworkDocument,
  images: Pick<MeasuredImages, 'frameOf' | 'hasFailed'>,
): Promise<string> {
  const size = getArtworkExportSize(ratio, defaultAspectRatio);
  const surface = makeSurface(size.width, size.height);
  if (!surface) throw new Error('There is no memory for the artwork');
  const placeOf = (layer: ArtworkLayer) => {
    const { translateX, translateY, scale, rotation, flipX, flipY, opacity } = layer;
    const frame = images.frameOf(layer, size);
    return {
      cx: size.width * (0.5 + translateX),
      cy: size.height * (0.5 + translateY),
      width: frame.width * scale,
      height: frame.height * scale,
      ...{ rotation, flipX, flipY, opacity },
    };
  };
  const pictures = layers.map((layer) => ({ uri: layer.uri, place: () => placeOf(layer) }));
  try {
    // What the canvas could not show either was never part of the picture.
    const drawn = await drawOneByOne(surface, pictures, images.hasFailed);
    if (drawn === 0) throw new Error('None of the pictures could be read');
    return saveSurface(surface, { format: 'png', folder: FOLDER, name: 'artwork' });
  } finally {
    surface.dispose();
  }
}

/** The finished picture, and the document behind it as a draft to come back to. */
export async function exportArtwork(
  source: CreationSource | undefined,
  images: MeasuredImages,
): Promise<ArtworkExportResult> {
  const { saveDraft, ratio, defaultAspectRatio, ...document } = useArtworkEditorStore.getState();
  // Saved before drawing, so that the draft matches the picture even if a layer changes meanwhile.
  const artworkDraftReference = saveDraft(source?.artworkDraftReference);
  const workFileUri = await drawArtwork({ ...document, ratio, defaultAspectRatio }, images);
  return {
    workFileUri,
    ...getArtworkExportSize(ratio, defaultAspectRatio),
    contentType: 'image/png',
    revision: String(Date.now()),
    artworkDraftReference,
  };
}
