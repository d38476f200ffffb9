import type { ImageRef } from 'expo-image';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import { deleteFile, readFile } from './files';
import { tryPicture } from './try-picture';

const FORMATS = { jpg: SaveFormat.JPEG, png: SaveFormat.PNG };

/** Encodes anything that the system can show. On a phone, the app goes on meanwhile. */
export async function encodeBySystem(
  source: string | ImageRef,
  format: keyof typeof FORMATS,
): Promise<Uint8Array> {
  if (typeof source === 'string') await tryPicture(source);
  const context = ImageManipulator.manipulate(source);
  try {
    const rendered = await context.renderAsync();
    const { uri } = await rendered
      .saveAsync({ format: FORMATS[format], compress: 0.95 })
      .finally(() => rendered.release());
    const bytes = await readFile(uri);
    deleteFile(uri);
    return bytes;
  } finally {
    context.release();
  }
}
