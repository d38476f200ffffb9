import type { Art } from '../art/artwork';
import type { ClothColour, Shot } from '../art/garments';
import { artPicture, productPicture, type Picture } from '../art/pictures';
import { FULL_SCREENS } from '../art/section';
import { bilingual, inEnglish } from '../core/wording';
import { BLANKS, type Blank, type BlankName } from './blanks';
import { clothColour, skusOf, type Shop, type ShopImage, type ShopProduct } from './shop';

type Design = Partial<ShopProduct> & {
  on: BlankName;
  art: Art;
  /** What the design is called; the product adds its kind. */
  name: string;
  ownerId: string;
  cloths?: readonly ClothColour[];
};

/** Puts a design on something and adds it to the shop, with all its pictures and variants. */
export function addDesign(shop: Shop, { on, art, name, cloths, ...fields }: Design): ShopProduct {
  const blank: Blank = BLANKS[on];
  const colours = cloths ?? blank.colours.slice(0, 2);
  const id = fields.id ?? `product-${shop.all().length + 1}`;
  const price = fields.price ?? blank.price;
  const [categoryKey, , categorySlug] = blank.category;
  return shop.add({
    id,
    title: bilingual(
      `${name} ${blank.name}`,
      `${inEnglish(name)} ${inEnglish(blank.name).toLowerCase()}`,
    ),
    categoryKey,
    categorySlug,
    price,
    skus: skusOf(
      id,
      colours.map((colour) => clothColour(colour).id),
      { ...blank, price },
    ),
    colours: colours.map(clothColour),
    images: picturesOf(blank, colours, art),
    params: blank.params,
    ...fields,
  });
}

const WEARABLE = ['tee', 'hoodie'];

function picturesOf({ drawing }: Blank, colours: readonly ClothColour[], art: Art): ShopImage[] {
  const [first = 'white', second = first] = colours;
  const shown = (colour: ClothColour, shot: Shot, side: 'front' | 'back' = 'front'): Picture =>
    productPicture({ product: drawing, colour, side, shot }, art);
  const worn = (colour: ClothColour): ShopImage[] =>
    WEARABLE.includes(drawing)
      ? [{ type: 'MODEL', colour: clothColour(colour).id, ...shown(colour, 'worn') }]
      : [];
  return [
    ...colours.map((colour, index): ShopImage => ({
      type: 'FLAT',
      isMain: index === 0,
      colour: clothColour(colour).id,
      side: 'front',
      ...shown(colour, 'flat'),
    })),
    { type: 'COVER', ...shown(first, 'hanging') },
    ...worn(first),
    ...(second === first ? [] : worn(second)),
    ...(FULL_SCREENS[drawing] ? colours : []).map((colour): ShopImage => ({
      type: 'FULLSCREEN_MODEL',
      colour: clothColour(colour).id,
      side: 'front',
      ...shown(colour, 'whole'),
    })),
    { type: 'DETAIL', ...artPicture(art, 1) },
    { type: 'DETAIL', ...shown(second, 'hanging') },
  ];
}
