import { disposableFolder } from '@/lib/disposable-folders';
import { inferImageMimeType } from '@/lib/image-media-type';
import type { EncodedFormat } from '@/platform/encode-by-system';

import { type EncodedImage, encodeImage, LARGEST_EDGE } from './encode-image';

const FOLDER = disposableFolder('post-images');
const QUALITY = 0.88;
/** Formats with transparency are kept: in a JPEG, clear places would turn black. */
const CLEAR_FORMATS: Record<string, EncodedFormat> = {
  'image/png': 'png',
  'image/gif': 'png',
  'image/webp': 'webp',
};

type Photo = {
  /** A file on this phone. */
  uri: string;
  width: number;
  height: number;
  fileName?: string | null;
  mimeType?: string;
};

/** A whole chat in one picture could not be read if it were made as short as a photo. */
const isScroll = ({ width, height }: Photo) => height > 3 * width;

/**
 * A copy of a photo for everybody to see. Encoded anew, it no longer tells where, when and with what
 * it was taken.
 */
export async function copyWithoutMetadata(photo: Photo): Promise<EncodedImage> {
  const copy = await encodeImage(photo.uri, photo, {
    longEdge: isScroll(photo) ? undefined : LARGEST_EDGE,
    format: CLEAR_FORMATS[inferImageMimeType(photo) ?? ''] ?? 'jpg',
    qualities: [QUALITY],
    folder: FOLDER,
    name: 'photo',
  });
  if (!copy) throw new Error('The photo could not be encoded');
  return copy;
}
