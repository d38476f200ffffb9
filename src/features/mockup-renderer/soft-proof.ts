import type { SkImage } from '@shopify/react-native-skia';

type ProofOptions = {
  /** How much darker the print comes out, from 0 to 1. */
  darken?: number;
  /** The table of colours; the usual one if absent. */
  lutUrl?: string;
};

/**
 * Will show a design in the colours of its print, as a new image that the caller releases. Null
 * means that the caller goes on with the image it has.
 */
export async function proofPattern(
  _image: SkImage,
  _options: ProofOptions = {},
): Promise<SkImage | null> {
  return null;
}
