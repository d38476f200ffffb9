import type { CreationSource } from '@/features/creation/creation-source';
import type { ArtworkExportResult } from '@/features/creation/creation-session-store';
import { encodePicture, makeSurface } from '@/features/pictures/draw-to-file';
import { holdPicture } from '@/features/pictures/held-picture';
import { drawPlaced } from '@/features/pictures/placed-picture';
import { disposableFolder } from '@/lib/disposable-folders';
import { newFileName, writeFile } from '@/platform/files';

import { useArtworkEditorStore } from '../artwork-store';
import { type ArtworkDocument, getArtworkExportSize } from '../document';
import type { MeasuredImages } from '../measured-images';

/** Not the folder of the designs, which is emptied when another design begins. */
const FOLDER = disposableFolder('creation-images');

/**
 * Draws the layers at full size, as they lie on the canvas, on nothing. One picture is decoded at a
 * time, because five photos at once would take half a gigabyte.
 */
export async function drawArtwork(
  { layers, ratio, defaultAspectRatio }: ArtworkDocument,
  images: Pick<MeasuredImages, 'frameOf' | 'hasFailed'>,
): Promise<string> {
  const size = getArtworkExportSize(ratio, defaultAspectRatio);
  const surface = makeSurface(size.width, size.height);
  if (!surface) throw new Error('There is no memory for the artwork');
  let isBlank = true;
  try {
    for (const layer of layers) {
      const { uri, translateX, translateY, scale, rotation, flipX, flipY, opacity } = layer;
      const held = await holdPicture(uri).catch((error: unknown) => {
        // What the canvas could not show either was never part of the picture.
        if (images.hasFailed(uri)) return null;
        throw error;
      });
      if (!held) continue;
      const frame = images.frameOf(layer, size);
      try {
        const place = {
          cx: size.width * (0.5 + translateX),
          cy: size.height * (0.5 + translateY),
          width: frame.width * scale,
          height: frame.height * scale,
        };
        const turned = { rotation, flipX, flipY, opacity };
        drawPlaced(surface.getCanvas(), [{ image: held.image, ...place, ...turned }]);
        surface.flush();
        isBlank = false;
      } finally {
        held.release();
      }
    }
    if (isBlank) throw new Error('None of the pictures could be read');
    const image = surface.makeImageSnapshot();
    try {
      const uri = FOLDER + newFileName('artwork', 'png');
      writeFile(uri, encodePicture(image, 'png', 100));
      return uri;
    } finally {
      image.dispose();
    }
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
