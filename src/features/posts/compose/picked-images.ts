import type { PickedPicture } from '@/lib/pick-pictures';

export const MOST_POST_IMAGES = 9;

/** A picture that waits on this phone until its post is published. `uri` is a file of ours. */
export type PickedPostImage = {
  id: string;
  uri: string;
  width: number;
  height: number;
  fileName?: string;
  mimeType?: string;
};

const asPostImage = (
  { assetId, uri, width, height, fileName, mimeType }: PickedPicture,
  index: number,
): PickedPostImage => ({
  // Not every picker names the photos of the library.
  id: assetId ?? `${uri}:${index}`,
  uri,
  width,
  height,
  fileName: fileName ?? undefined,
  mimeType,
});

/** Adds what was picked, as far as there is room, and no photo twice. */
export function addPickedImages(
  held: readonly PickedPostImage[],
  picked: readonly PickedPicture[],
): PickedPostImage[] {
  const images = [...held];
  for (const image of picked.map(asPostImage)) {
    const isHeld = images.some(({ id, uri }) => id === image.id || uri === image.uri);
    if (!isHeld && images.length < MOST_POST_IMAGES) images.push(image);
  }
  return images;
}

/** Whole pixels, and at least one. */
export const wholePixels = (size: number): number => Math.max(1, Math.floor(size + 0.5));
