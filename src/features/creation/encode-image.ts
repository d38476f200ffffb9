import { Image, type ImageRef as LoadedImage } from 'expo-image';
import { ImageManipulator, type ImageRef } from 'expo-image-manipulator';

import { UnreadablePictureError } from '@/features/pictures/unreadable-picture';
import { type EncodedFormat, saveWhole } from '@/platform/encode-by-system';
import { deleteFile, displayUri, fileSize, newFileName, takeInFile } from '@/platform/files';
import { readSizeFromHead } from '@/platform/picture-size';
import { tryPicture } from '@/platform/try-picture';

type Size = { width: number; height: number };
export type EncodedImage = Size & { uri: string };

type Encoding = {
  /** The longer side of the result; a smaller picture keeps its size. */
  longEdge?: number;
  format: EncodedFormat;
  /** Tried one after the other, from 1 down. */
  qualities: number[];
  /** Whether a file is small enough. */
  accepts?: (bytes: number) => boolean;
  /** What to do when none is: the last file, or none at all. */
  keepsLast?: boolean;
  /** Ends with a slash. */
  folder: string;
  name: string;
};

/** The longest side that the graphics chip of every phone can take. */
export const LARGEST_EDGE = 4096;
/** The system loads pictures into that chip, and what is longer than its limit not at all. */
const CHIP_EDGES = [16_384, 8192, LARGEST_EDGE];

/** Phones take photos that fill their own memory. Those shrink as they are read. */
const MOST_PIXELS = 25_000_000;
/** Android can only halve them there: of 8000 pixels a side, it would read all for a higher limit. */
const PHOTO_EDGES = [4000, 2000];

/** The size of a local picture, as it is shown: a photo taken on its side has its sides swapped. */
export async function readImageSize(uri: string): Promise<Size> {
  const known = await readSizeFromHead(uri);
  if (known) return known;
  const image = await Image.loadAsync(displayUri(uri));
  const { width, height } = image;
  image.release();
  return { width, height };
}

/**
 * Writes a smaller file of a local picture, and deletes the ones that are still too large. The
 * picture is decoded and resized once, however many qualities are tried.
 */
export async function encodeImage(
  uri: string,
  { width, height }: Size,
  { longEdge, format, qualities, accepts = () => true, keepsLast = true, folder, name }: Encoding,
): Promise<EncodedImage | null> {
  const source = displayUri(uri);
  const fail = (cause: unknown) => {
    throw new UnreadablePictureError('The picture could not be decoded', { cause });
  };
  const decoded = await load(source, { width, height }, longEdge).catch(fail);
  const context = ImageManipulator.manipulate(decoded ?? source);
  let rendered: ImageRef | undefined;
  try {
    const loaded = decoded ?? { width, height };
    if (longEdge && Math.max(loaded.width, loaded.height) > longEdge) {
      context.resize(width >= height ? { width: longEdge } : { height: longEdge });
    }
    rendered = await context.renderAsync().catch(fail);
    for (const [index, compress] of qualities.entries()) {
      const saved = await saveWhole(rendered, format, compress);
      const file = folder + newFileName(name, format);
      await takeInFile(saved.uri, file);
      const isLast = index === qualities.length - 1;
      if (accepts(fileSize(file)) || (isLast && keepsLast)) {
        return { uri: file, width: saved.width, height: saved.height };
      }
      deleteFile(file);
    }
    return null;
  } finally {
    rendered?.release();
    context.release();
    decoded?.release();
  }
}

/** Gives nothing for a picture that the encoder can load by itself. */
async function load(source: string, { width, height }: Size, longEdge = Infinity) {
  const mayShrink = longEdge <= LARGEST_EDGE;
  if (mayShrink && width * height > MOST_PIXELS) return loadWithin(source, PHOTO_EDGES);
  if (Math.max(width, height) > LARGEST_EDGE) return loadWithin(source, CHIP_EDGES);
  await tryPicture(source);
  return null;
}

/** Tries one size after the other. */
async function loadWithin(source: string, [edge, ...others]: number[]): Promise<LoadedImage> {
  try {
    return await Image.loadAsync(source, { maxWidth: edge, maxHeight: edge });
  } catch (error) {
    if (others.length === 0) throw error;
    return loadWithin(source, others);
  }
}
