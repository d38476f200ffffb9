import type { SkImage, SkSurface } from '@shopify/react-native-skia';

import { type HeldPicture, holdPicture } from './held-picture';
import { drawPlaced, type PlacedPicture } from './placed-picture';

type PictureToDraw = {
  uri: string;
  place: (image: SkImage) => Omit<PlacedPicture, 'image'>;
};

/**
 * Draws pictures at their full size, the first one at the bottom, and tells how many there were. One
 * is decoded at a time, because five photos at once would take half a gigabyte. One that cannot be
 * had fails the whole, unless `isLeftOut` agrees to do without it.
 */
export async function drawOneByOne(
  surface: SkSurface,
  pictures: PictureToDraw[],
  isLeftOut: (uri: string, error: unknown) => boolean | Promise<boolean>,
): Promise<number> {
  let drawn = 0;
  let last: { uri: string; held: HeldPicture | null } | undefined;
  try {
    for (const { uri, place } of pictures) {
      if (last?.uri !== uri) {
        last?.held?.release();
        last = undefined;
        const held = await holdPicture(uri).catch(async (error: unknown) => {
          if (await isLeftOut(uri, error)) return null;
          throw error;
        });
        last = { uri, held };
      }
      if (!last.held) continue;
      const { image } = last.held;
      drawPlaced(surface.getCanvas(), [{ ...place(image), image }]);
      surface.flush();
      drawn += 1;
    }
  } finally {
    last?.held?.release();
  }
  return drawn;
}
