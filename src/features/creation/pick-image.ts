import {
  ensureCameraPermission,
  ensureMediaLibraryWritePermission,
} from '@/features/pictures/media-permissions';
import { disposableFolder } from '@/lib/disposable-folders';
import { inferImageMimeType } from '@/lib/image-media-type';
import { getLogger } from '@/lib/logger';
import { type PickedPicture, pickPicture, takePicture } from '@/lib/pick-pictures';
import { cameraNeedsStorage } from '@/platform/camera-permission';
import type { EncodedFormat } from '@/platform/encode-by-system';
import { deleteFile, fileSize } from '@/platform/files';
import type { Photo } from '@/platform/photo-library';

import { type EncodedImage, encodeImage, LARGEST_EDGE, readImageSize } from './encode-image';
import { extractStaticJpeg } from './still-photo';

/** A picture as a plain file that every part of the app can show, edit and upload. */
export type PickedImage = Omit<PickedPicture, 'pairedVideoAsset'>;

type KnownImage = Pick<PickedImage, 'uri' | 'width' | 'height' | 'mimeType' | 'fileName'>;

const FOLDER = disposableFolder('picked');
/** The server refuses a picture of 2000. */
const LONGEST_EDGE = 1999;
const MOST_BYTES = 3 * 1024 * 1024;
const QUALITIES = [0.9, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3];
const RARE_KINDS = /^image\/(heic|heif|avif)$/;
/** No canvas can draw more. */
const MOST_PIXELS = 100_000_000;

const logger = getLogger('PICK_IMAGE');

/** Opens the camera or the system's photo picker. Null when the user takes nothing. */
export async function pickImageAsset(source: 'camera' | 'album'): Promise<PickedImage | null> {
  if (source === 'camera' && !(await mayUseCamera())) return null;
  const picked = source === 'camera' ? await takePicture() : await pickPicture();
  return picked ? normalizePickedImage(picked) : null;
}

async function mayUseCamera(): Promise<boolean> {
  if (!(await ensureCameraPermission()).granted) return false;
  return !cameraNeedsStorage || (await ensureMediaLibraryWritePermission()).granted;
}

/** Gives a file ready for upload, or null for no pick. */
export async function pickAndCompressImage(source: 'camera' | 'album'): Promise<string | null> {
  const picked = await pickImageAsset(source);
  if (!picked) return null;
  try {
    return await compressPickedAsset(picked);
  } finally {
    deleteFile(picked.uri);
  }
}

/** A photo of the phone's library. Its own file stays as it is. */
export async function resolveMediaLibraryImage(photo: Photo): Promise<PickedImage> {
  const { uri, width, height, id, filename, mediaSubtypes } = photo;
  const holdsMore = mediaSubtypes?.some((kind) => kind === 'livePhoto' || kind === 'hdr');
  const known = { uri, width, height, type: 'image', assetId: id, fileName: filename } as const;
  return normalizePickedImage(known, { forceStill: holdsMore, isOurs: false });
}

/** Makes a plain JPEG of what other phones and browsers cannot read, and of photos that move. */
async function normalizePickedImage(
  picked: PickedPicture,
  { forceStill = false, isOurs = true } = {},
): Promise<PickedImage> {
  const { pairedVideoAsset, ...image } = picked;
  const ourFiles = isOurs ? [picked.uri] : [];
  let converted: EncodedImage | null = null;
  let uri: string | undefined;
  try {
    if (needsConversion(picked)) converted = await toJpeg(picked);
    if (converted) ourFiles.push(converted.uri);
    const holdsMore = forceStill || picked.type === 'livePhoto' || Boolean(pairedVideoAsset);
    uri = await extractStaticJpeg(converted?.uri ?? picked.uri, holdsMore || converted !== null);
  } finally {
    ourFiles.filter((file) => file !== uri).forEach(deleteFile);
  }
  if (uri === picked.uri) return { ...image, type: 'image' };
  const name = picked.fileName?.replace(/\.[^.]*$/, '') || 'photo';
  return {
    ...image,
    ...(converted && { width: converted.width, height: converted.height }),
    uri,
    type: 'image',
    fileName: `${name}.jpg`,
    mimeType: 'image/jpeg',
    fileSize: fileSize(uri),
    base64: null,
    exif: null,
  };
}

const isTooLarge = ({ width, height }: KnownImage) => width * height > MOST_PIXELS;

const needsConversion = (image: KnownImage) =>
  isTooLarge(image) || RARE_KINDS.test(inferImageMimeType(image) ?? '');

const toJpeg = (image: KnownImage) =>
  encodeImage(image.uri, image, {
    longEdge: isTooLarge(image) ? LARGEST_EDGE : undefined,
    format: 'jpg',
    qualities: [1],
    folder: FOLDER,
    name: 'photo',
  });

/** Gives a new file that is small enough for upload. */
export async function compressPickedAsset(image: KnownImage, folder = FOLDER): Promise<string> {
  const startedAt = Date.now();
  const format: EncodedFormat = /png|webp/.test(inferImageMimeType(image) ?? '') ? 'webp' : 'jpg';
  const file = await encodeImage(image.uri, image, {
    longEdge: LONGEST_EDGE,
    format,
    qualities: QUALITIES,
    accepts: (bytes) => bytes <= MOST_BYTES,
    folder,
    name: 'upload',
  });
  if (!file) throw new Error('The picture could not be encoded');
  logger.debug('compress done', {
    source: `${image.width}x${image.height}`,
    format,
    ms: Date.now() - startedAt,
    kb: Math.round(fileSize(file.uri) / 1024),
  });
  return file.uri;
}

/** The same for a local picture of which only the address is known. */
export async function compressImageUri(uri: string): Promise<string> {
  return compressPickedAsset({ uri, ...(await readImageSize(uri)) });
}
