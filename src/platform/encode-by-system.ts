import type { ImageRef } from 'expo-image';
import {
  ImageManipulator,
  type ImageRef as EditedImage,
  type ImageResult,
  SaveFormat,
} from 'expo-image-manipulator';

import { deleteFile, openFile, readFile } from './files';
import { tryPicture } from './try-picture';

const FORMATS = { jpg: SaveFormat.JPEG, png: SaveFormat.PNG, webp: SaveFormat.WEBP };
export type EncodedFormat = keyof typeof FORMATS;

/** Encodes anything that the system can show. On a phone, the app goes on meanwhile. */
export async function encodeBySystem(
  source: string | ImageRef,
  format: EncodedFormat,
): Promise<Uint8Array> {
  if (typeof source === 'string') await tryPicture(source);
  const context = ImageManipulator.manipulate(source);
  try {
    const rendered = await context.renderAsync();
    const { uri } = await saveWhole(rendered, format, 0.95).finally(() => rendered.release());
    const bytes = await readFile(uri);
    deleteFile(uri);
    return bytes;
  } finally {
    context.release();
  }
}

export async function saveWhole(
  image: EditedImage,
  format: EncodedFormat,
  compress: number,
): Promise<ImageResult> {
  const saved = await image.saveAsync({ format: FORMATS[format], compress });
  await refuseHalf(saved.uri, format);
  return saved;
}

/** On a full phone, Android leaves the beginning of a picture behind, and calls it saved. */
export async function refuseHalf(uri: string, format: EncodedFormat): Promise<void> {
  if (await isWhole(uri, format)) return;
  deleteFile(uri);
  throw new Error('There is no room for this picture');
}

async function isWhole(uri: string, format: EncodedFormat): Promise<boolean> {
  const file = await openFile(uri);
  try {
    const bytes = file.read(format === 'webp' ? 4 : Math.max(0, file.size - 4), 4);
    if (bytes.length < 4) return false;
    const word = new DataView(bytes.buffer, bytes.byteOffset);
    // A WebP file begins with its length; the others have an end of their own.
    if (format === 'webp') return word.getUint32(0, true) + 8 === file.size;
    return format === 'png' ? word.getUint32(0) === 0xae426082 : word.getUint16(2) === 0xffd9;
  } finally {
    file.close();
  }
}
