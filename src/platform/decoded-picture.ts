import { AlphaType, Skia, type SkImage } from '@shopify/react-native-skia';
import { Image } from 'expo-image';

import { screenColourMatrix } from './colour-profile';
import { encodeBySystem } from './encode-by-system';
import { displayUri } from './files';
import { openPicture } from './open-picture';

/**
 * A picture whose pixels are there: the lazy one decodes when it is drawn, and then perhaps each time.
 * Null when there is no memory for them, of which a lazy picture says nothing: it draws nothing.
 */
export function decodePicture(lazy: SkImage, file: Uint8Array): SkImage | null {
  const decoded = lazy.makeNonTextureImage();
  const matrix = decoded && screenColourMatrix(file);
  if (!matrix) return decoded;
  const converted = convertColours(decoded, matrix);
  decoded.dispose();
  return converted;
}

/** Skia draws the numbers of a file as they are, so other colours than the screen's would come out pale. */
function convertColours(picture: SkImage, matrix: number[][]): SkImage | null {
  const surface = Skia.Surface.Make(picture.width(), picture.height());
  if (!surface) return null;
  const { ColorFilter } = Skia;
  const rows = matrix.flatMap((row) => [...row, 0, 0]);
  const convert = ColorFilter.MakeCompose(
    ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]),
    ColorFilter.MakeSRGBToLinearGamma(),
  );
  const paint = Skia.Paint();
  paint.setColorFilter(ColorFilter.MakeCompose(ColorFilter.MakeLinearToSRGBGamma(), convert));
  surface.getCanvas().drawImage(picture, 0, 0, paint);
  const image = surface.makeImageSnapshot();
  paint.dispose();
  surface.dispose();
  return image;
}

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
  file: Uint8Array,
  uri: string,
  longestSide: number,
): Promise<ScreenPicture | null> {
  const lazy = openPicture(file);
  if (!lazy) return null;
  try {
    const [width, height] = [lazy.width(), lazy.height()];
    const isLarge = Math.max(width, height) > longestSide;
    const isOpaque = lazy.getImageInfo().alphaType === AlphaType.Opaque;
    // What moves has no small copy, and is decoded whole.
    const small = isLarge && (await shrink(uri, longestSide, isOpaque).catch(() => null));
    const image = small || decodePicture(lazy, file);
    return image && { image, width, height };
  } finally {
    lazy.dispose();
  }
}

async function shrink(uri: string, longestSide: number, isOpaque: boolean) {
  const limits = { maxWidth: longestSide, maxHeight: longestSide };
  const small = await Image.loadAsync(displayUri(uri), limits);
  const file = await encodeBySystem(small, isOpaque ? 'jpg' : 'png').finally(() => {
    small.release();
  });
  const lazy = openPicture(file);
  const image = lazy && decodePicture(lazy, file);
  lazy?.dispose();
  return image;
}
