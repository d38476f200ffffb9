import { type EncodedFormat, encodeImage, LARGEST_EDGE } from '@/features/creation/encode-image';
import { inferImageMimeType } from '@/lib/image-media-type';
import { cacheFolder } from '@/platform/files';

import type { PickedPostImage } from './picked-images';

const FOLDER = `${cacheFolder}post-images/`;
const QUALITY = 0.88;
/** What can be clear in places stays so; in a JPEG, these would turn black. */
const CLEAR_FORMATS: Record<string, EncodedFormat> = {
  'image/png': 'png',
  'image/gif': 'png',
  'image/webp': 'webp',
};

/**
 * A copy of a photo for everybody to see. Encoded anew, it no longer tells where, when and with what
 * it was taken.
 */
export async function copyWithoutMetadata(image: PickedPostImage): Promise<string> {
  const copy = await encodeImage(image.uri, image, {
    longEdge: LARGEST_EDGE,
    format: CLEAR_FORMATS[inferImageMimeType(image) ?? ''] ?? 'jpg',
    qualities: [QUALITY],
    folder: FOLDER,
    name: 'photo',
  });
  if (!copy) throw new Error('The photo could not be encoded');
  return copy.uri;
}
