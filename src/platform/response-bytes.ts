/**
 * The body of an answer. When the connection breaks in the middle, or the call is ended, Android
 * hands over the part that had arrived as if it were all, and half a picture can still be drawn.
 */
export async function readBytes(response: Response, signal?: AbortSignal): Promise<Uint8Array> {
  const bytes = new Uint8Array(await response.arrayBuffer());
  if (signal?.aborted) throw signal.reason ?? new Error('The request was aborted');
  // Android takes the header away from a body that was compressed.
  const length = response.headers.get('Content-Length');
  if (length && Number(length) !== bytes.length) throw new Error('The answer broke off');
  return bytes;
}
