/**
 * Tells a picture's type from what is known of its file. A declared image type wins; otherwise the
 * extension of the file name is looked up here, and then that of the address.
 */
const TYPES: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  avif: 'image/avif',
};

const withoutParameters = (type?: string | null) => type?.split(';')[0]?.trim().toLowerCase() ?? '';

/** True for "image/png; charset=binary" as well. */
export const isImageMimeType = (type?: string | null): boolean =>
  withoutParameters(type).startsWith('image/');

type KnownOfFile = { mimeType?: string | null; fileName?: string | null; uri?: string | null };

/** The type of a picture, from the surest sign to the weakest. */
export function inferImageMimeType({ mimeType, fileName, uri }: KnownOfFile): string | undefined {
  if (isImageMimeType(mimeType)) return withoutParameters(mimeType);
  return typeOfName(fileName) ?? typeOfName(uri?.split(/[?#]/)[0]);
}

function typeOfName(name?: string | null): string | undefined {
  // A name without a dot comes back whole, so "constructor" gets this far and needs the check for
  // own keys.
  const extension = name?.split('.').pop()?.toLowerCase() ?? '';
  return Object.hasOwn(TYPES, extension) ? TYPES[extension] : undefined;
}
