import { AlphaType, type SkData, Skia, type SkImage } from '@shopify/react-native-skia';
import { Image } from 'expo-image';

import { encodeBySystem } from './encode-by-system';
import { displayUri } from './files';

/** A picture whose pixels are there. The lazy one decodes when it is drawn, and then perhaps each time. */
export const decodePicture = (lazy: SkImage): SkImage | null => lazy.makeNonTextureImage();

export type ScreenPicture = {
  /** May have fewer pixels than the file. */
  image: SkImage;
  /** In pixels of the file. */
  width: number;
  height: number;
};

/**
 * A picture of which no side is longer than the screen needs. Skia decodes on the app's own thread,
 * which a photo would hold up for a third of a second; the system makes the small one on another.
 * Null for what Skia cannot read.
 */
export async function decodeForScreen(
  data: SkData,
  uri: string,
  longestSide: number,
): Promise<ScreenPicture | null> {
  const lazy = Skia.Image.MakeImageFromEncoded(data);
  if (!lazy) return null;
  try {
    const [width, height] = [lazy.width(), lazy.height()];
    const isLarge = Math.max(width, height) > longestSide;
    const isOpaque = lazy.getImageInfo().alphaType === AlphaType.Opaque;
    // What moves has no small copy, and is decoded whole.
    const small = isLarge && (await shrink(uri, longestSide, isOpaque).catch(() => null));
    const image = small || decodePicture(lazy);
    return image && { image, width, height };
  } finally {
    lazy.dispose();
  }
}

async function shrink(uri: string, longestSide: number, isOpaque: boolean) {
  const small = await Image.loadAsync(displayUri(uri), {
    maxWidth: longestSide,
    maxHeight: longestSide,
  });
  const bytes = await encodeBySystem(small, isOpaque ? 'jpg' : 'png').finally(() => {
    small.release();
  });
  const data = Skia.Data.fromBytes(bytes);
  const lazy = Skia.Image.MakeImageFromEncoded(data);
  data.dispose();
  const image = lazy && decodePicture(lazy);
  lazy?.dispose();
  return image;
}
