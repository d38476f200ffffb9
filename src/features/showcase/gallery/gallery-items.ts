import type { ImageProps } from '@/components/ui/image';
import { selectFullscreenModelGalleryImages } from '@/features/product/data/images';
import type { ProductColor, ProductImage } from '@/features/product/data/schema';
import { normalized } from '@/lib/normalized';

import { MOCKUP_MODEL_IMAGES } from '../constants';

export type MockupGalleryItem = {
  key: string;
  source: ImageProps['source'];
  /** Empty for a picture that ships with the app. */
  remoteUrl: string;
  /** As the options write it, so that a swipe can choose it. */
  colorIdentifier?: string | null;
};

export const DEMO_GALLERY: MockupGalleryItem[] = MOCKUP_MODEL_IMAGES.map((source, index) => ({
  key: `mock-model-${index}`,
  source,
  remoteUrl: '',
}));

type Color = string | null | undefined;
export const isSameColor = (one: Color, other: Color): boolean =>
  normalized(one ?? '') === normalized(other ?? '');

/** The full-screen photographs of the printed sides, in all colours. */
export const galleryItemsOf = (
  images: ProductImage[],
  surfaces: string[],
  colorOptions: ProductColor[],
): MockupGalleryItem[] =>
  selectFullscreenModelGalleryImages(images, surfaces).map(({ id, url, color_identifier }) => {
    const option = colorOptions.find((each) => isSameColor(each.colorIdentifier, color_identifier));
    return {
      key: id,
      source: { uri: url },
      remoteUrl: url,
      colorIdentifier: color_identifier ? (option?.colorIdentifier ?? color_identifier) : null,
    };
  });

/**
 * The photograph that belongs on the screen: the one that is there if it shows the chosen colour, else
 * the first that does. Where none does, it stays.
 */
export function photographInColor(
  items: Pick<MockupGalleryItem, 'colorIdentifier'>[],
  index: number,
  selectedColor: string,
): number {
  const shown = Math.max(0, Math.min(index, items.length - 1));
  if (!normalized(selectedColor) || isSameColor(items[shown]?.colorIdentifier, selectedColor)) {
    return shown;
  }
  const first = items.findIndex((item) => isSameColor(item.colorIdentifier, selectedColor));
  return first < 0 ? shown : first;
}
