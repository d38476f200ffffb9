import { Image } from 'expo-image';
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

/** Phones take photos that fill their own memory. Those shrink as they are read. */
const MOST_PIXELS = 25_000_000;
export const LARGEST_EDGE = 4096;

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
  const isHuge = longEdge && longEdge <= LARGEST_EDGE && width * height > MOST_PIXELS;
  const fail = (cause: unknown) => {
    throw new UnreadablePictureError('The picture could not be decoded', { cause });
  };
  const decoded = await (
    isHuge
      ? Image.loadAsync(source, { maxWidth: LARGEST_EDGE, maxHeight: LARGEST_EDGE })
      : tryPicture(source)
  ).catch(fail);
  const context = ImageManipulator.manipulate(decoded ?? source);
  let rendered: ImageRef | undefined;
  try {
    if (longEdge && Math.max(width, height) > longEdge) {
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
