import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { type SkData, Skia, type SkImage } from '@shopify/react-native-skia';

import { disposableFolder } from '@/lib/disposable-folders';
import { fnvHash } from '@/lib/fnv-hash';
import { getLogger } from '@/lib/logger';
import { decodePicture } from '@/platform/decoded-picture';
import {
  deleteFile,
  displayUri,
  DownloadError,
  fileExists,
  readFile,
  writeFile,
} from '@/platform/files';
import { createRequestSignal } from '@/platform/request-signal';
import { readBytes } from '@/platform/response-bytes';

const FOLDER = disposableFolder('mockup-assets');
const DOWNLOAD_LIMIT_MS = 30_000;
/** A small file can declare a picture that no phone has the memory for. */
const MOST_PIXELS = 100_000_000;

const logger = getLogger('STORAGE');

/** The file is there, but it holds no picture. */
export class UnreadablePictureError extends Error {
  override readonly name = 'UnreadablePictureError';
}

/** There is no such picture, or not for this user. Another try would fail as well. */
export class MissingPictureError extends Error {
  override readonly name = 'MissingPictureError';
}
const MISSING = [401, 403, 404, 410];

export type HeldPicture = {
  /** Valid until `release`. */
  image: SkImage;
  /** Whoever holds a picture lets it go when it has been drawn; a second call does nothing. */
  release: () => void;
};

type Entry = { loading: Promise<SkImage>; holders: number };
const entries = new Map<string, Entry>();

/**
 * The pixels of a picture of the app's own files, of a "data:" text or of the web. Everybody who
 * draws gets them here: one address is loaded once at a time, and its pixels are there once.
 */
export async function holdPicture(address: string): Promise<HeldPicture> {
  const entry = entries.get(address) ?? load(address);
  entry.holders += 1;
  const image = await entry.loading;
  let isHeld = true;
  const release = () => {
    if (!isHeld) return;
    isHeld = false;
    entry.holders -= 1;
    if (entry.holders > 0) return;
    entries.delete(address);
    image.dispose();
  };
  return { image, release };
}

function load(address: string): Entry {
  const loading = readPicture(address);
  const entry = { loading, holders: 0 };
  entries.set(address, entry);
  // The next one who asks tries again.
  loading.catch(() => entries.delete(address));
  return entry;
}

async function readPicture(address: string): Promise<SkImage> {
  if (/^https?:/i.test(address)) return readRemotePicture(address);
  if (address.startsWith('data:')) {
    return decodeText(address.split(',')[1] ?? '') ?? encodeAnew(address);
  }
  if (address.startsWith('file:') && !fileExists(address)) {
    throw new MissingPictureError(`There is no file at ${address}`);
  }
  return decode(await readFile(address), address);
}

async function readRemotePicture(address: string): Promise<SkImage> {
  const file = FOLDER + assetCacheKey(address);
  try {
    if (fileExists(file)) return await decode(await readFile(file), file);
  } catch (error) {
    logger.debug('mockup asset disk-cache read miss/fail', error);
  }
  const signal = createRequestSignal(null, DOWNLOAD_LIMIT_MS);
  const response = await fetch(address, { signal });
  if (MISSING.includes(response.status)) throw new MissingPictureError(`${response.status}`);
  if (!response.ok) throw new DownloadError(response.status);
  const bytes = await readBytes(response, signal);
  const image = await decode(bytes, address);
  try {
    writeFile(file, bytes);
  } catch (error) {
    logger.debug('mockup asset disk-cache write fail', error);
  }
  return image;
}

/** The name of a remote picture's file. */
export const assetCacheKey = (address: string): string =>
  `asset_${fnvHash(address).toString(16).padStart(8, '0')}`;

const decode = async (bytes: Uint8Array, address: string): Promise<SkImage> =>
  decodeData(Skia.Data.fromBytes(bytes)) ?? encodeAnew(address);

function decodeText(base64: string): SkImage | null {
  try {
    return decodeData(Skia.Data.fromBase64(base64));
  } catch {
    return null;
  }
}

/** Null for what Skia cannot read. */
function decodeData(data: SkData): SkImage | null {
  const lazy = Skia.Image.MakeImageFromEncoded(data);
  data.dispose();
  if (!lazy) return null;
  try {
    return lazy.width() * lazy.height() > MOST_PIXELS ? null : decodePicture(lazy);
  } finally {
    lazy.dispose();
  }
}

/** The system reads more kinds of pictures than Skia does, such as AVIF and HEIC. */
async function encodeAnew(address: string): Promise<SkImage> {
  try {
    const { uri } = await saveAsPng(address);
    const bytes = await readFile(uri);
    deleteFile(uri);
    const image = decodeData(Skia.Data.fromBytes(bytes));
    if (image) return image;
  } catch {
    // What the system's encoder fails with says nothing about the picture.
  }
  throw new UnreadablePictureError('MakeImageFromEncoded returned null — undecodable image bytes');
}

async function saveAsPng(address: string) {
  const context = ImageManipulator.manipulate(displayUri(address));
  try {
    const rendered = await context.renderAsync();
    return await rendered.saveAsync({ format: SaveFormat.PNG }).finally(() => rendered.release());
  } finally {
    context.release();
  }
}
