import { Image } from 'expo-image';

/**
 * Has the phone load a picture, and fails when it cannot. A call of a package that loads one by itself
 * may follow only then: Android loads a failed picture again when the network comes back, and the
 * second answer to such a call ends the app.
 */
export async function tryPicture(uri: string): Promise<void> {
  // A file of the web is kept whole; only what nobody sees is decoded small.
  const picture = await Image.loadAsync(uri, { maxWidth: 1, maxHeight: 1 });
  picture.release();
}
