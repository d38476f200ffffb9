/** Will open the camera or the photo picker. Gives a file ready for upload, or null for no pick. */
export async function pickAndCompressImage(_source: 'camera' | 'album'): Promise<string | null> {
  return null;
}

/** Will make a local picture small enough for upload, and gives the file to send. */
export async function compressImageUri(uri: string): Promise<string> {
  return uri;
}
