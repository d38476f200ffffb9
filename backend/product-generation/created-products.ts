import { z } from 'zod';

import { ok, readBody, Refusal, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { bilingual } from '../core/wording';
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
  CUSHION: 'cushion',
  STICKER: 'sticker',
};

/** Makes products of print files. */
export const createdProducts: Feature = ({ api, once, uploads }) => {
  const products: (z.infer<typeof orderSchema> & { id: string; ownerId: string })[] = [];

  api.post('/beta-products/print-on-demand', async (call) => {
    const { id: ownerId } = signedIn(call);
    const order = await readBody(call, orderSchema);
    return once(call, () => {
      checkOrder(order);
      if (!order.images.every(({ assetId }) => uploads.read(assetId))) {
        throw new Refusal('INVALID_INPUT');
      }
      const id = `made-${products.length + 1}`;
      products.push({ ...order, id, ownerId });
      return ok({ productId: id });
    });
  });
};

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
