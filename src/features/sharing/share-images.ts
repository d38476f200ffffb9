import { Image } from 'react-native';

import { fnvHash } from '@/lib/fnv-hash';
import { buildImageDeliveryUrl, type ImageDeliveryPreset } from '@/lib/image-delivery';
import { cacheFolder, downloadFile, fileSize } from '@/platform/files';

/** What a picture is shared for, and the size that this takes. */
const PRESETS = {
  'mini-program-thumbnail': 'card',
  'qr-avatar': 'thumbnail',
  'share-card': 'detail',
  poster: 'detail',
} as const satisfies Record<string, ImageDeliveryPreset>;
export type ShareImagePurpose = keyof typeof PRESETS;

/** Somebody waits for the card that the picture belongs to. */
const DOWNLOAD_LIMIT_MS = 15_000;

const isRemote = (url: string) => /^https?:\/\/[^/]/i.test(url);

export const getShareImageUrl = (url: string, purpose: ShareImagePurpose): string =>
  buildImageDeliveryUrl(url, PRESETS[purpose]);

/** Loads the pictures of a poster ahead, for the plain picture view that posters are drawn with. */
export async function prefetchShareImages(
  urls: (string | null | undefined)[],
  purposes: ShareImagePurpose | ShareImagePurpose[],
): Promise<void> {
  const addresses = urls
    .filter((url): url is string => Boolean(url) && isRemote(url as string))
    .flatMap((url) => [purposes].flat().map((purpose) => getShareImageUrl(url, purpose)));
  await Promise.allSettled([...new Set(addresses)].map((address) => Image.prefetch(address)));
}

const downloads = new Map<string, Promise<void>>();

/**
 * Gives a file with the picture, which is loaded only once. Without the network it gives the
 * picture's address, from which the other app may still load it. Never rejects.
 */
export async function downloadShareImage(url: string, purpose: ShareImagePurpose): Promise<string> {
  const address = getShareImageUrl(url, purpose);
  if (!isRemote(address)) return address;
  const file = `${cacheFolder}share-image-${fnvHash(address).toString(36)}.img`;
  try {
    if (fileSize(file) === 0) await downloadOnce(address, file);
    return file;
  } catch {
    return address;
  }
}

/** Two downloads at a time would write into one unfinished file. */
function downloadOnce(address: string, file: string): Promise<void> {
  const running = downloads.get(file);
  if (running) return running;
  const download = downloadFile(address, file, { timeoutMs: DOWNLOAD_LIMIT_MS }).finally(() =>
    downloads.delete(file),
  );
  downloads.set(file, download);
  return download;
}
