import { decodeBase64 } from '@/lib/base64';
import { disposableFolder } from '@/lib/disposable-folders';
import {
  copyFile,
  downloadFile,
  DownloadError,
  fileSize,
  newFileName,
  writeFile,
} from '@/platform/files';

import { encodeImage, readImageSize } from './encode-image';

const FOLDER = disposableFolder('creation-images');
const DOWNLOAD_LIMIT_MS = 60_000;

/** What the server takes for a cut-out. */
const MOST_PIXELS_A_SIDE = 10_000;
const MOST_BYTES = 40 * 1024 * 1024;
const QUALITIES = [1, 0.9, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3, 0.2, 0.1];
const NEXT_SIZE = 0.8;

const EXTENSION = /\.(avif|gif|heic|heif|jpe?g|png|webp)$/i;
const DATA_TYPE = /^data:image\/(avif|gif|heic|heif|jpe?g|png|webp)[;,]/i;

function extensionOf(reference: string): string {
  const known = DATA_TYPE.exec(reference) ?? EXTENSION.exec(reference.split(/[?#]/)[0] ?? '');
  return (known?.[1] ?? 'jpg').toLowerCase().replace('jpeg', 'jpg');
}

/** Brings a picture from anywhere onto the device. A file that is there already stays as it is. */
export async function ensureImageUploadFile(reference: string): Promise<string> {
  if (reference.startsWith('file://')) return reference;
  const uri = FOLDER + newFileName('upload-source', extensionOf(reference));
  if (reference.startsWith('data:')) writeDataText(reference, uri, 'EMPTY_ARTWORK_SOURCE');
  else if (reference.startsWith('content://')) copyFile(reference, uri);
  else if (!/^https?:\/\//i.test(reference)) throw new Error('UNSUPPORTED_ARTWORK_SOURCE');
  else await download(reference, uri, 'ARTWORK_SOURCE');
  return uri;
}

export const saveImageSegmentResult = (url: string, contentType?: string | null) =>
  saveResult(url, { name: 'segment', failure: 'SEGMENT', contentType });

/** Keeps the result of a generation on the device, and gives its file. */
export const saveImageGenerationResult = (url: string) =>
  saveResult(url, { name: 'generation', failure: 'GENERATION_RESULT' });

async function saveResult(
  url: string,
  { name, failure, contentType }: { name: string; failure: string; contentType?: string | null },
): Promise<string> {
  const type = contentType?.split(';')[0]?.trim().toLowerCase();
  const told = type === 'image/webp' || type === 'image/png' ? type.slice(6) : null;
  const uri = FOLDER + newFileName(name, told ?? extensionOf(url));
  if (url.startsWith('data:')) writeDataText(url, uri, `EMPTY_${failure}`);
  else await download(url, uri, failure);
  return uri;
}

function writeDataText(text: string, uri: string, failure: string): void {
  const content = text.split(',')[1];
  if (!content) throw new Error(failure);
  writeFile(uri, decodeBase64(content));
}

/** A stalled download would keep its tool busy for as long as the screen is open. */
async function download(url: string, uri: string, failure: string): Promise<void> {
  try {
    await downloadFile(url, uri, { timeoutMs: DOWNLOAD_LIMIT_MS });
  } catch (error) {
    throw error instanceof DownloadError ? new Error(`${failure}_DOWNLOAD_${error.status}`) : error;
  }
}

/** A file of the picture that the server takes for a cut-out: the same one, or a smaller copy. */
export async function prepareImageSegmentationUploadFile(reference: string): Promise<string> {
  const uri = await ensureImageUploadFile(reference);
  const size = await readImageSize(uri).catch(() => {
    throw new Error('INVALID_ARTWORK_SEGMENTATION_IMAGE');
  });
  const longEdge = Math.max(size.width, size.height);
  if (longEdge <= MOST_PIXELS_A_SIDE && isSmallEnough(fileSize(uri))) return uri;
  // A picture that may be transparent stays so.
  const format = /\.(png|webp)$/i.test(uri) ? 'webp' : 'jpg';
  let target = Math.min(longEdge, MOST_PIXELS_A_SIDE);
  while (target >= 1) {
    const file = await encodeImage(uri, size, {
      longEdge: target,
      format,
      qualities: QUALITIES,
      accepts: isSmallEnough,
      keepsLast: false,
      folder: FOLDER,
      name: 'upload-source',
    });
    if (file) return file.uri;
    target = target === 1 ? 0 : Math.max(1, Math.floor(target * NEXT_SIZE));
  }
  throw new Error('ARTWORK_SEGMENTATION_COMPRESSION_FAILED');
}

const isSmallEnough = (bytes: number) => bytes > 0 && bytes <= MOST_BYTES;
