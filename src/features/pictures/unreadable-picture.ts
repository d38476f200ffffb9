/** The file is there, but it holds no picture. */
export class UnreadablePictureError extends Error {
  override readonly name = 'UnreadablePictureError';
}
