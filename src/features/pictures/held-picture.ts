import { Dimensions, PixelRatio } from 'react-native';

import { decodeBase64 } from '@/lib/base64';
import { disposableFolder } from '@/lib/disposable-folders';
import { fnvHash } from '@/lib/fnv-hash';
import { getLogger } from '@/lib/logger';
import { decodeForScreen, decodePicture, type ScreenPicture } from '@/platform/decoded-picture';
import { encodeBySystem } from '@/platform/encode-by-system';
import {
  deleteFile,
  displayUri,
  DownloadError,
  fileExists,
  readFile,
  writeFile,
} from '@/platform/files';
import { openPicture } from '@/platform/open-picture';
import { createRequestSignal } from '@/platform/request-signal';
import { readBytes } from '@/platform/response-bytes';

import { UnreadablePictureError } from './unreadable-picture';

const FOLDER = disposableFolder('mockup-assets');
const DOWNLOAD_LIMIT_MS = 30_000;
/** A small file can declare a picture that no phone has the memory for. */
const MOST_PIXELS = 100_000_000;

const logger = getLogger('STORAGE');

/** There is no such picture, or not for this user. Another try would fail as well. */
export class MissingPictureError extends Error {
  override readonly name = 'MissingPictureError';
}
const MISSING = [401, 403, 404, 410];

export type HeldPicture = ScreenPicture & {
  /** Whoever holds a picture lets it go when it has been drawn; a second call does nothing. */
  release: () => void;
};

/** Null for what Skia cannot read. */
type Decode = (file: Uint8Array, uri: string) => Promise<ScreenPicture | null>;
type Entry = { loading: Promise<ScreenPicture>; holders: number };

/**
 * Gives the pixels of a picture of the app's own files, of a "data:" text or of the web, valid until
 * they are released. One address is loaded once at a time, and its pixels are there once.
 */
function createHolder(decode: Decode): (address: string) => Promise<HeldPicture> {
  const entries = new Map<string, Entry>();

  function load(address: string): Entry {
    const loading = readPicture(address, decode);
    const entry = { loading, holders: 0 };
    entries.set(address, entry);
    // The next one who asks tries again.
    loading.catch(() => entries.delete(address));
    return entry;
  }

  return async (address) => {
    const entry = entries.get(address) ?? load(address);
    entry.holders += 1;
    const picture = await entry.loading;
    let isHeld = true;
    const release = () => {
      if (!isHeld) return;
      isHeld = false;
      entry.holders -= 1;
      if (entry.holders > 0) return;
      entries.delete(address);
      picture.image.dispose();
    };
    return { ...picture, release };
  };
}

/** Each pixel of the file, for what is printed or kept. */
export const holdPicture = createHolder(async (file) => decodeWhole(file));

/** For a canvas on the screen: of a large photo, as many pixels as can be seen there. */
export const holdShownPicture = createHolder(async (file, uri) => {
  const shown = await decodeForScreen(file, uri, longestShownSide());
  if (!shown || shown.width * shown.height <= MOST_PIXELS) return shown;
  shown.image.dispose();
  return null;
});

/** A print takes about half of the screen's width, and can be looked at four times as large. */
const longestShownSide = () =>
  Math.min(2048, Math.round(2 * Dimensions.get('window').width * PixelRatio.get()));

async function readPicture(address: string, decode: Decode): Promise<ScreenPicture> {
  if (/^https?:/i.test(address)) return readRemotePicture(address, decode);
  if (address.startsWith('data:')) return decodeFile(bytesOfText(address), address, decode);
  if (address.startsWith('file:') && !fileExists(address)) {
    throw new MissingPictureError(`There is no file at ${address}`);
  }
  return decodeFile(await readFile(address), address, decode);
}

async function readRemotePicture(address: string, decode: Decode): Promise<ScreenPicture> {
  const file = FOLDER + assetCacheKey(address);
  try {
    if (fileExists(file)) return await readPicture(file, decode);
  } catch (error) {
    logger.debug('mockup asset disk-cache read miss/fail', error);
  }
  const signal = createRequestSignal(null, DOWNLOAD_LIMIT_MS);
  const response = await fetch(address, { signal });
  if (MISSING.includes(response.status)) throw new MissingPictureError(`${response.status}`);
  if (!response.ok) throw new DownloadError(response.status);
  const bytes = await readBytes(response, signal);
  let uri = address;
  try {
    writeFile(file, bytes);
    uri = file;
  } catch (error) {
    logger.debug('mockup asset disk-cache write fail', error);
  }
  try {
    return await decodeFile(bytes, uri, decode);
  } catch (error) {
    deleteFile(file);
    throw error;
  }
}

/** The name of a remote picture's file. */
export const assetCacheKey = (address: string): string =>
  `asset_${fnvHash(address).toString(16).padStart(8, '0')}`;

/** A text without a picture fails like a file without one. */
function bytesOfText(address: string): Uint8Array {
  try {
    return decodeBase64(address.split(',')[1] ?? '');
  } catch {
    return new Uint8Array();
  }
}

const decodeFile = async (file: Uint8Array, uri: string, decode: Decode) =>
  (await decode(file, uri)) ?? encodeAnew(uri);

function decodeWhole(file: Uint8Array): ScreenPicture | null {
  const lazy = openPicture(file);
  if (!lazy) return null;
  try {
    const [width, height] = [lazy.width(), lazy.height()];
    const image = width * height > MOST_PIXELS ? null : decodePicture(lazy, file);
    return image && { image, width, height };
  } finally {
    lazy.dispose();
  }
}

/** The system reads more kinds of pictures than Skia does, such as AVIF and HEIC. */
async function encodeAnew(uri: string): Promise<ScreenPicture> {
  try {
    const picture = decodeWhole(await encodeBySystem(displayUri(uri), 'png'));
    if (picture) return picture;
  } catch {
    // What the system's encoder fails with says nothing about the picture.
  }
  throw new UnreadablePictureError('MakeImageFromEncoded returned null — undecodable image bytes');
}
