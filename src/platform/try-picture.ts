import { Image } from 'expo-image';

import { openFile } from './files';

/** Scaled to fewer pixels, the shorter side of a long picture would come to 0, which Android refuses. */
const SMALL = { maxWidth: 512, maxHeight: 512 };

/**
 * Has the phone load a picture, and fails when it cannot. The system's encoder may follow only then: it
 * loads the picture by itself, Android tries a failed one again when the network comes back, and a
 * second answer of the encoder ends the app.
 */
export async function tryPicture(uri: string): Promise<void> {
  if (uri.startsWith('file:') && (await isDrawing(uri))) {
    throw new Error('The system can show this drawing, but not encode it');
  }
  const picture = await Image.loadAsync(uri, SMALL);
  picture.release();
}

/** True for SVG, which is a text, and for no other kind of picture. */
async function isDrawing(uri: string): Promise<boolean> {
  // An address for display also holds the time of the last change.
  const file = await openFile(uri.replace(/\?.*/, ''));
  try {
    return new TextDecoder().decode(file.read(0, 64)).trimStart().startsWith('<');
  } finally {
    file.close();
  }
}
