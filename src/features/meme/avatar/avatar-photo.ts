import { encodeImage } from '@/features/creation/encode-image';
import type { PickedPicture } from '@/lib/pick-pictures';

import { MEME_FOLDER } from '../meme-files';

const PHOTO_MAX_SIDE = 1536;
const PHOTO_MAX_BYTES = 2 * 1024 * 1024;
const QUALITIES = [0.85, 0.7, 0.55, 0.4];

/** A smaller copy of a photo for the upload. */
export async function prepareAvatarPhoto({
  uri,
  width = 0,
  height = 0,
}: Pick<PickedPicture, 'uri' | 'width' | 'height'>): Promise<string> {
  const photo = await encodeImage(
    uri,
    { width, height },
    {
      longEdge: PHOTO_MAX_SIDE,
      format: 'jpg',
      qualities: QUALITIES,
      accepts: (bytes) => bytes <= PHOTO_MAX_BYTES,
      folder: MEME_FOLDER,
      name: 'photo',
    },
  );
  return photo?.uri ?? uri;
}
