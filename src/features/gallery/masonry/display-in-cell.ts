import { hasPositiveImageDimensions } from './media-guards';

/** Android ends an app that draws more than 100 MB at once. */
const MOST_PIXELS = 25_000_000;

type Picture = {
  width?: number;
  height?: number;
  /** Whether the server sends a smaller one. */
  isShrunk: boolean;
};

/**
 * How to draw a picture in a cell that is reused, and then gets another picture and another height at
 * once. Android loads a picture that it scales for each of them, and can lose it between two cross-fades.
 * So it scales only what may be too large, and that without a cross-fade.
 */
export function displayInCell({ width, height, isShrunk }: Picture) {
  const isSmall =
    isShrunk || (hasPositiveImageDimensions(width, height) && width! * height! <= MOST_PIXELS);
  return isSmall ? { allowDownscaling: false } : { allowDownscaling: true, transition: 0 };
}
