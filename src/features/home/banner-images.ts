import {
  buildImageDeliveryUrl,
  type ImageDeliveryPreset,
  selectImageDeliveryPreset,
} from '@/lib/image-delivery';
import { tryPicture } from '@/platform/try-picture';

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
  const loads = await Promise.allSettled([...new Set(delivered)].map(tryPicture));
  return loads.every(({ status }) => status === 'fulfilled');
}
