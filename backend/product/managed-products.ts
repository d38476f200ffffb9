import { randomUUID } from 'node:crypto';

import { z } from 'zod';

import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toFen } from '../core/money';
import { pageByNumber } from '../core/paging';
import { Refusal } from '../core/refusal';
import { createCreators } from '../creator/creators';
import { checkWords } from '../gallery/rules';
import { createFirstBuyer } from '../orders/first-buyer';
import {
  HIGHEST_PRICE,
  lowestPrice,
  managedAnswer,
  ownProductAnswer,
  picturesOf,
} from './product-answers';
import { createShop, type ShopProduct } from './shop';

const TRANSITIONS: Record<string, string> = {
  UNLISTED: 'LISTED',
  LISTED: 'DELISTED',
  DELISTED: 'LISTED',
};

const baseSchema = z.union([
  z.strictObject({ title: z.string().trim().min(1).max(200) }),
  z.strictObject({ description: z.string().max(2000).nullable() }),
  z.strictObject({ price: z.number() }),
]);
const ownImageType = z.enum(['COVER', 'SHOWCASE', 'DETAIL']);
const newImagesSchema = z.object({
  items: z.array(z.object({ assetId: z.string(), imageType: ownImageType })).min(1),
});
const orderSchema = z.object({
  imageType: ownImageType,
  items: z.array(z.object({ imageId: z.string(), sortOrder: z.number() })),
});

/** What creators do with their own products. Each change shows to buyers at once. */
export const managedProducts: Feature = (toolkit) => {
  const { api, uploads } = toolkit;
  const shop = toolkit.shared(createShop);
  const creators = toolkit.shared(createCreators);
  const callFirstBuyer = toolkit.shared(createFirstBuyer);

  api.get('/creator/products', (call) => {
    const { id } = signedIn(call);
    const { status } = readQuery(call, z.object({ status: z.string().optional() }));
    const own = shop
      .all()
      .filter((product) => product.ownerId === id && (!status || product.status === status))
      .reverse();
    const { items, page, pageSize, total } = pageByNumber(call, own, 10);
    const pagination = { page, pageSize, total, totalPages: Math.ceil(total / pageSize) };
    return ok(
      items.map((product) => ownProductAnswer(toolkit, shop, product)),
      { pagination },
    );
  });

  function find(call: Call): ShopProduct {
    const viewer = signedIn(call);
    const product = shop.find(call.req.param('id'));
    if (product.ownerId !== viewer.id) throw new Refusal('FORBIDDEN');
    return product;
  }
  const done = (product: ShopProduct) => {
    product.updatedAt = Date.now();
    return ok({});
  };

  api.get('/beta-products/:id', (call) => ok(managedAnswer(toolkit, find(call))));
  api.patch('/beta-products/:id', async (call) => {
    const product = find(call);
    const change = await readBody(call, baseSchema);
    if ('price' in change) changePrice(product, change.price);
    else {
      checkWords(...Object.values(change));
      Object.assign(product, change);
    }
    return done(product);
  });
  api.patch('/beta-products/:id/status', async (call) => {
    const product = find(call);
    const { status } = await readBody(call, z.object({ status: z.string() }));
    if (!creators.isVerified(product.ownerId)) throw new Refusal('NOT_CREATOR', { status: 403 });
    if (TRANSITIONS[product.status] !== status) throw new Refusal('INVALID_TRANSITION');
    product.status = status;
    if (status === 'LISTED') {
      product.listedAt = Date.now();
      callFirstBuyer(product);
    }
    return done(product);
  });
  api.delete('/beta-products/:id', (call) => {
    const product = find(call);
    if (product.status === 'LISTED') throw new Refusal('FORBIDDEN');
    shop.remove(product);
    return ok({});
  });

  api.post('/beta-products/:id/images', async (call) => {
    const product = find(call);
    const { items } = await readBody(call, newImagesSchema);
    if (!items.every(({ assetId }) => uploads.read(assetId)?.type.startsWith('image/'))) {
      throw new Refusal('INVALID_INPUT');
    }
    for (const { assetId, imageType: type } of items) {
      const picture = await uploads.pictureOf(assetId);
      product.images.push({ ...picture, id: randomUUID(), type, isOwn: true });
    }
    return done(product);
  });
  api.patch('/beta-products/:id/images/order', async (call) => {
    const product = find(call);
    const { imageType, items } = await readBody(call, orderSchema);
    const places = new Map(items.map(({ imageId, sortOrder }) => [imageId, sortOrder]));
    const ofType = picturesOf(product).filter(({ type }) => type === imageType);
    if (places.size !== ofType.length || !ofType.every(({ id }) => places.has(id))) {
      throw new Refusal('INVALID_INPUT');
    }
    const sorted = ofType.toSorted((one, other) => places.get(one.id)! - places.get(other.id)!);
    product.images = product.images.map((image) =>
      image.type === imageType ? sorted.shift()! : image,
    );
    return done(product);
  });
  const findOwnImage = (call: Call, product: ShopProduct) => {
    const image = picturesOf(product).find(({ id }) => id === call.req.param('imageId'));
    if (!image) throw new Refusal('NOT_FOUND');
    if (!image.isOwn) throw new Refusal('FORBIDDEN');
    return image;
  };
  api.patch('/beta-products/:id/images/:imageId/main', (call) => {
    const product = find(call);
    const main = findOwnImage(call, product);
    if (main.type !== 'COVER') throw new Refusal('FORBIDDEN');
    for (const image of product.images) image.isMain = image === main;
    return done(product);
  });
  api.delete('/beta-products/:id/images/:imageId', (call) => {
    const product = find(call);
    const gone = findOwnImage(call, product);
    product.images = product.images.filter((image) => image !== gone);
    if (gone.isMain && product.images[0]) product.images[0].isMain = true;
    return done(product);
  });
  api.patch('/beta-products/:id/colors/:colour/active', async (call) => {
    const product = find(call);
    const { isActive } = await readBody(call, z.object({ isActive: z.boolean() }));
    const colour = product.colours.find(({ id }) => id === call.req.param('colour'));
    if (!colour) throw new Refusal('NOT_FOUND');
    if (colour.isDeleted) throw new Refusal('FORBIDDEN');
    colour.isActive = isActive;
    return done(product);
  });
};

/** The dearer sizes stay dearer by as much. */
function changePrice(product: ShopProduct, yuan: number): void {
  if (product.status !== 'LISTED') throw new Refusal('FORBIDDEN');
  const price = toFen(yuan);
  if (price < lowestPrice(product) || price > HIGHEST_PRICE) throw new Refusal('INVALID_INPUT');
  for (const sku of product.skus) sku.price += price - product.price;
  product.price = price;
}
