import { normalized } from '@/lib/normalized';

import type { ProductColor, ProductImage } from './schema';

const typeOf = ({ imageType }: ProductImage) => imageType.trim().toUpperCase();
const ORDINARY = ['COVER', 'FLAT', 'MODEL', 'SHOWCASE', 'DETAIL'];
const GALLERY = ['COVER', 'FLAT', 'MODEL'];

/** What the product page shows, and where. */
export function partitionProductDetailImages(images: ProductImage[]) {
  const ofTypes = (types: string[]) => images.filter((image) => types.includes(typeOf(image)));
  return {
    ordinary: ofTypes(ORDINARY),
    gallery: ofTypes(GALLERY),
    showcase: ofTypes(['SHOWCASE']),
    detail: ofTypes(['DETAIL']),
  };
}

const bySortOrder = (one: ProductImage, other: ProductImage) => one.sortOrder - other.sortOrder;

/** The main picture first. */
export const getSortedImages = (images: ProductImage[]): ProductImage[] =>
  [...images].sort(
    (one, other) => Number(other.isMain) - Number(one.isMain) || bySortOrder(one, other),
  );

/** Pictures and variants do not always write a colour in the same letter case. */
export const isColor = (
  identifier: string | null | undefined,
  color: string | null | undefined,
): boolean => Boolean(identifier && color) && identifier!.toLowerCase() === color!.toLowerCase();

/** The picture that stands for a product, or for it in one colour. */
export function getCoverImage(
  images: ProductImage[] | null | undefined,
  { color }: { color?: string | null } = {},
): ProductImage | undefined {
  if (!images) return undefined;
  const inColor = images.filter((image) => isColor(image.color_identifier, color));
  const ofType = (from: ProductImage[], type: string) =>
    from.find(({ imageType }) => imageType === type);
  return (
    ofType(inColor, 'FLAT') ??
    inColor[0] ??
    images.find(({ isMain }) => isMain) ??
    ofType(images, 'COVER') ??
    ofType(images, 'FLAT') ??
    images[0]
  );
}

/**
 * All of them when there are none in the colour.
 * @later
 */
export function getImagesForColor(images: ProductImage[], color?: string | null): ProductImage[] {
  const inColor = images.filter((image) => isColor(image.color_identifier, color));
  return inColor.length > 0 ? inColor : images;
}

/** The large photos of these print surfaces, or all of them when there are none of these. */
export function selectFullscreenModelGalleryImages(
  images: ProductImage[],
  surfaces: string[],
): ProductImage[] {
  const all = images.filter((image) => typeOf(image) === 'FULLSCREEN_MODEL').sort(bySortOrder);
  const wanted = surfaces.map(normalized);
  const onSurfaces = all.filter(({ side }) => side && wanted.includes(normalized(side)));
  return onSurfaces.length > 0 ? onSurfaces : all;
}

/** The first colour that has large photos of these print surfaces, with them. */
export function selectFullscreenPreview(
  images: ProductImage[],
  colors: ProductColor[],
  surfaces: string[],
): { color: ProductColor; images: ProductImage[] } | null {
  const wanted = surfaces.map((surface) => surface.toLowerCase());
  for (const color of colors) {
    const found = images.filter(
      ({ imageType, color_identifier, side }) =>
        imageType === 'FULLSCREEN_MODEL' &&
        isColor(color_identifier, color.colorIdentifier) &&
        wanted.includes(side?.toLowerCase() ?? ''),
    );
    if (found.length > 0) return { color, images: found.sort(bySortOrder) };
  }
  return null;
}

/** Width divided by height; the fallback where either is missing or makes no sense. */
export function resolveImageAspectRatio(width: unknown, height: unknown, fallback = 1): number {
  const isLength = (value: unknown): value is number =>
    typeof value === 'number' && Number.isFinite(value) && value > 0;
  return isLength(width) && isLength(height) ? width / height : fallback;
}
