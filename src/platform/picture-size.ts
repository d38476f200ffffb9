import { openFile } from './files';
import { openPicture } from './open-picture';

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
  const head = file.read(0, HEAD_BYTES);
  file.close();
  const picture = openPicture(head);
  if (!picture) return null;
  const size = { width: picture.width(), height: picture.height() };
  picture.dispose();
  return size;
}
