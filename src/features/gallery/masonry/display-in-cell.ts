import { IMAGE_DELIVERY_PRESETS } from '@/lib/image-delivery';

import { hasPositiveImageDimensions } from './media-guards';

/**
 * Cheap graphics chips take no more pixels a side, and of a picture that has more, such as a whole chat,
 * nothing is seen. It also keeps below the 100 MB at which Android ends the app.
 */
const LONGEST_SIDE = 4096;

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
export function displayInCell({ width = 0, height = 0, isShrunk }: Picture) {
  const scale = isShrunk ? Math.min(1, IMAGE_DELIVERY_PRESETS.card / width) : 1;
  const isSmall = hasPositiveImageDimensions(width, height)
    ? Math.max(width, height) * scale <= LONGEST_SIDE
    : isShrunk;
  return isSmall ? { allowDownscaling: false } : { allowDownscaling: true, transition: 0 };
}
