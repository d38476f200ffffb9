import { encodeImage } from '@/features/creation/encode-image';
import { inferImageMimeType } from '@/lib/image-media-type';
import { cacheFolder } from '@/platform/files';

import type { PickedPostImage } from './picked-images';

const FOLDER = `${cacheFolder}post-images/`;
const QUALITY = 0.88;

/**
 * A copy of a photo for everybody to see. Encoded anew, it no longer tells where, when and with what
 * it was taken. Art keeps its sharp edges and what is transparent in it.
 */
export async function copyWithoutMetadata(image: PickedPostImage): Promise<string> {
  const type = inferImageMimeType(image);
  const copy = await encodeImage(image.uri, image, {
    format: type === 'image/png' ? 'png' : type === 'image/webp' ? 'webp' : 'jpg',
    qualities: [QUALITY],
    folder: FOLDER,
    name: 'photo',
  });
  if (!copy) throw new Error('The photo could not be encoded');
  return copy.uri;
}
