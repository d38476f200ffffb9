import { Image } from 'expo-image';

import {
  buildImageDeliveryUrl,
  type ImageDeliveryPreset,
  selectImageDeliveryPreset,
} from '@/lib/image-delivery';

export const getBannerImageDeliveryPreset = (width: number, pixelRatio?: number) =>
  selectImageDeliveryPreset(width, pixelRatio);

const isWebAddress = (url: string) => /^https?:$/.test(URL.parse(url)?.protocol ?? '');

/** True when there was nothing to do, or when all of it worked. */
export async function prefetchImages(
  urls: string[],
  preset: ImageDeliveryPreset | 'source',
): Promise<boolean> {
  const delivered = urls
    .filter(isWebAddress)
    .map((url) => (preset === 'source' ? url : buildImageDeliveryUrl(url, preset)));
  // The package never answers when it gets none.
  if (delivered.length === 0) return true;
  return Image.prefetch([...new Set(delivered)], 'memory-disk').catch(() => false);
}
