import { Skia } from '@shopify/react-native-skia';

import { openFile } from './files';

/** Photos begin with what the camera has to say, and perhaps with a small copy. */
const HEAD_BYTES = 1024 * 1024;

/**
 * The size of a picture's file, turned as it is shown, without decoding it: that would take 200 MB for
 * 50 megapixels. Null when the beginning of the file does not tell.
 */
export async function readSizeFromHead(
  uri: string,
): Promise<{ width: number; height: number } | null> {
  const file = await openFile(uri);
  const data = Skia.Data.fromBytes(file.read(0, HEAD_BYTES));
  file.close();
  const image = Skia.Image.MakeImageFromEncoded(data);
  data.dispose();
  if (!image) return null;
  const size = { width: image.width(), height: image.height() };
  image.dispose();
  return size;
}
