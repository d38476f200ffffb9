/** A browser itself fails when an answer is not whole. */
export const readBytes: typeof import('./response-bytes').readBytes = async (response) =>
  new Uint8Array(await response.arrayBuffer());
