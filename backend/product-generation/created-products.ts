import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toFen } from '../core/money';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { type Blank, BLANKS, ONE_SIZE } from '../product/blanks';
import { createShop, type ShopImage, skusOf } from '../product/shop';
import { PRODUCTS } from '../quick-design/products';

const imageSchema = z.object({
  assetId: z.string(),
  imageType: z.enum(['PATTERN', 'FLAT', 'MODEL', 'FULLSCREEN_MODEL', 'FACTORY']),
  side: z.enum(['front', 'back']),
  colorIdentifier: z.string().nullish(),
  isMain: z.boolean().optional(),
});
const orderSchema = z.object({
  skuCategory: z.string(),
  printComboKey: z.string(),
  images: z.array(imageSchema),
  title: z.string().trim().min(1).max(200),
});

const KEYS: Record<string, string> = {
  T_SHIRT: 'tshirt',
  HOODIE: 'hoodie',
  CANVAS_BAG: 'canvasbag',
  MUG: 'mug',
  CUSHION: 'cushion',
  STICKER: 'sticker',
};

/** Makes products of print files, which the shop then sells. */
export const createdProducts: Feature = (toolkit) => {
  const { api, uploads } = toolkit;
  const shop = toolkit.shared(createShop);
  let count = 0;

  api.post('/beta-products/print-on-demand', async (call) => {
    const { id: ownerId } = signedIn(call);
    const order = await readBody(call, orderSchema);
    checkOrder(order);
    if (!order.images.every(({ assetId }) => uploads.read(assetId))) {
      throw new Refusal('INVALID_INPUT');
    }
    const id = `made-${(count += 1)}`;
    const images: ShopImage[] = [];
    for (const { assetId, imageType: type, side, colorIdentifier } of order.images) {
      // Nobody but the factory gets to see what it prints from.
      if (type === 'PATTERN' || type === 'FACTORY') continue;
      const colour = colorIdentifier ?? undefined;
      images.push({ ...(await uploads.pictureOf(assetId)), type, side, colour });
    }
    const variants = variantsOf(id, order, images);
    // The first picture is the cover: the front of the product alone, in its first colour.
    const rank = ({ colour, side, type }: ShopImage) =>
      variants.colours.findIndex((each) => each.id.toLowerCase() === colour?.toLowerCase()) * 4 +
      Number(side === 'back') * 2 +
      Number(type !== 'FLAT');
    images.sort((one, other) => rank(one) - rank(other));
    images.forEach((image, index) => (image.isMain = index === 0));
    shop.add({ id, ownerId, title: order.title, images, ...variants });
    return ok({ productId: id });
  });
};

/** The product comes in the colours that it was photographed in. */
function variantsOf(id: string, order: z.infer<typeof orderSchema>, images: ShopImage[]) {
  const { skuCategory } = order;
  const product = PRODUCTS.find(({ slug }) => slug === KEYS[skuCategory])!;
  const price = toFen(product.price);
  const shown = product.colours.filter((colour) =>
    images.some((image) => image.colour?.toLowerCase() === colour.id.toLowerCase()),
  );
  const colours = shown.length > 0 ? shown : product.colours;
  const blank: Blank | undefined = Object.values(BLANKS).find(
    ({ category }) => category[0] === skuCategory,
  );
  return {
    status: 'UNLISTED',
    listedAt: null,
    categoryKey: skuCategory,
    categorySlug: product.slug,
    price,
    params: blank?.params ?? null,
    colours: colours.map((colour) => ({ ...colour, isActive: true })),
    skus: skusOf(
      id,
      colours.map((colour) => colour.id),
      { sizes: [ONE_SIZE], materials: ['DEFAULT'], ...blank, price },
    ),
  };
}

function checkOrder({ skuCategory, printComboKey, images }: z.infer<typeof orderSchema>): void {
  const product = PRODUCTS.find(({ slug }) => slug === KEYS[skuCategory]);
  if (!product?.areas) throw new Refusal('CATEGORY_NOT_OPEN_FOR_POD', { status: 400 });
  const combos = product.combos ?? [['front']];
  const combo = combos.find((surfaces) => surfaces.join('-') === printComboKey);
  if (!combo) throw new Refusal('INVALID_PRINT_COMBO', { status: 400 });
  const printed = images.flatMap(({ imageType, side }) => (imageType === 'PATTERN' ? [side] : []));
  if (!combo.every((side) => printed.includes(side))) {
    throw new Refusal('MISSING_SURFACE_IMAGE', { status: 400 });
  }
  if (printed.length > combo.length) throw new Refusal('EXTRA_SURFACE_IMAGE', { status: 400 });
  if (!images.some(({ imageType }) => imageType === 'FLAT')) {
    const message = bilingual('至少需要一张商品图', 'A product needs at least one picture.');
    throw new Refusal('INVALID_INPUT', { message });
  }
}
