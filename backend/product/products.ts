import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { addDesign } from './designs';
import { fillShop } from './first-products';
import { BLANKS } from './blanks';
import { QUANTITY_TIERS } from './discounts';
import { colourAnswers, productAnswer } from './product-answers';
import { createShop, type ShopProduct } from './shop';
import { SIZE_TABLES } from './size-tables';

/** What tests change about products, by their ids. An unknown one is made, and not yet listed. */
type Seed = Record<string, Partial<ShopProduct> & { owner?: string }>;

/** The pages of the shop. */
export const products: Feature<Seed> = (toolkit) => {
  const { api } = toolkit;
  const shop = toolkit.shared(createShop);
  fillShop(toolkit);

  api.get('/products/:id', (call) =>
    ok(productAnswer(toolkit, shop, shop.find(call.req.param('id')))),
  );
  api.get('/products/:id/colors', (call) =>
    ok(colourAnswers(shop.findBought(call.req.param('id')))),
  );
  api.get('/size-tables/:slug', (call) => {
    const slug = call.req.param('slug');
    if (Object.hasOwn(SIZE_TABLES, slug)) return ok(SIZE_TABLES[slug]);
    const isKnown =
      Object.values(BLANKS).some(({ category }) => category[2] === slug) ||
      shop.all().some(({ categorySlug }) => categorySlug === slug);
    if (!isKnown) throw new Refusal('NOT_FOUND');
    return ok(null);
  });
  api.get('/discounts', () => ok(QUANTITY_TIERS));

  const addSample = (id: string, fields: Partial<ShopProduct>) => {
    const { ownerId = '', status = 'UNLISTED' } = fields;
    const listedAt = status === 'UNLISTED' ? null : Date.now();
    const art = { style: 'mascot', seed: id } as const;
    addDesign(shop, { id, on: 'tee', art, name: id, status, listedAt, ...fields, ownerId });
  };

  return {
    seed(changes) {
      for (const [id, { owner, ...fields }] of Object.entries(changes)) {
        if (owner) fields.ownerId = toolkit.people.named(owner).id;
        const known = shop.all().find((product) => product.id === id);
        if (known) Object.assign(known, fields);
        else addSample(id, fields);
      }
    },
  };
};
