import {
  getSortedImages,
  isColor,
  partitionProductDetailImages,
} from '@/features/product/data/images';
import type { ProductColor, ProductImage } from '@/features/product/data/schema';

/** A page of the gallery, and the colour that it shows if it stands for one. */
export type HeroPage = { image: ProductImage; color: string | null };

export type HeroLayout = {
  pages: HeroPage[];
  /** Pages come in two ranges: pictures of the product, and its colours one by one. */
  images: { start: number; count: number };
  styles: { start: number; count: number };
};

const isFlat = ({ imageType }: ProductImage) => imageType === 'FLAT';
const isCover = ({ imageType }: ProductImage) => imageType === 'COVER';

const findMain = (images: ProductImage[]) =>
  partitionProductDetailImages(images).gallery.find(({ isMain }) => isMain);

/** The colour of the main picture first, if that is a flat one. */
export function orderColors(colors: ProductColor[], images: ProductImage[]): ProductColor[] {
  const main = findMain(images);
  const shown = main && isFlat(main) ? main.color_identifier : null;
  const first = colors.find(({ colorIdentifier }) => isColor(colorIdentifier, shown));
  return first ? [first, ...colors.filter((color) => color !== first)] : colors;
}

export function layOutHero(images: ProductImage[], colors: ProductColor[]): HeroLayout {
  const { gallery, showcase } = partitionProductDetailImages(images);
  const imagePages = [
    ...getSortedImages(gallery.filter(isCover)),
    ...getSortedImages(showcase),
  ].map((image): HeroPage => ({ image, color: null }));
  const stylePages = colors.flatMap(({ colorIdentifier: color }) => {
    const ofColor = gallery.filter(
      (image) => isFlat(image) && isColor(image.color_identifier, color),
    );
    return getSortedImages(ofColor).map((image): HeroPage => ({ image, color }));
  });
  const main = findMain(images);
  const stylesComeFirst = Boolean(main && isFlat(main));
  return {
    pages: stylesComeFirst ? [...stylePages, ...imagePages] : [...imagePages, ...stylePages],
    images: { start: stylesComeFirst ? stylePages.length : 0, count: imagePages.length },
    styles: { start: stylesComeFirst ? 0 : imagePages.length, count: stylePages.length },
  };
}

export type ColorThumbnail = { color: ProductColor; image: ProductImage };

/** One picture for each colour that has any. */
export function pickColorThumbnails(
  images: ProductImage[],
  colors: ProductColor[],
): ColorThumbnail[] {
  const { gallery } = partitionProductDetailImages(images);
  return colors.flatMap((color): ColorThumbnail[] => {
    const ofColor = gallery.filter((image) =>
      isColor(image.color_identifier, color.colorIdentifier),
    );
    const image = ofColor.find(isFlat) ?? ofColor[0];
    return image ? [{ color, image }] : [];
  });
}
