import { z } from 'zod';

import { HERE, ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import type { Person } from '../core/people';
import { Refusal } from '../core/refusal';
import { bilingual, inEnglish, inTraditional } from '../core/wording';
import { type CartLine, createCarts } from './carts';
import type { NewLine } from './first-carts';

const MOST = 50;
const LONGEST_TITLE = 20;
const lineSchema = z.object({ skuId: z.string(), quantity: z.int().min(1) });
const titleSchema = z.string().trim().min(1).max(LONGEST_TITLE);

type Collection = { id: string; ownerId: string; title: string; lines: CartLine[] };

/** By their ids. Without lines, all of its owner's cart is shared. */
type Seed = Record<string, { by: string; title?: string; lines?: NewLine[] }>;

/** Everybody can see it, so it is no number that somebody signed up with. */
const publicName = ({ name, username }: Person) => (/\d{5,}|\*{2,}/.test(name) ? username : name);

/** Names the owner as the page below it does, or nobody. */
function firstTitle(name: string): string {
  // A number that the server made up tells nobody who has picked this.
  const isNumber = /\d{5,}/.test(name);
  const or = (title: string, general: string) =>
    isNumber || title.length > LONGEST_TITLE ? general : title;
  return bilingual(
    or(`${name}的好物清单`, '好物清单'),
    or(`Picked by ${inEnglish(name)}`, 'Good finds'),
    or(`${inTraditional(name)}的好物清單`, '好物清單'),
  );
}

/** Selections of carts that people share with a link: lines and quantities as they were then. */
export const shareCollections: Feature<Seed> = (toolkit) => {
  const { api, people } = toolkit;
  const carts = toolkit.shared(createCarts);
  const collections: Collection[] = [];

  function create(owner: Person, lines: CartLine[], fields: Partial<Collection> = {}): Collection {
    const title = firstTitle(publicName(owner));
    const id = `collection-${collections.length + 1}`;
    const collection = { id, ownerId: owner.id, title, lines, ...fields };
    collections.push(collection);
    return collection;
  }
  function find(id: string): Collection {
    const collection = collections.find((one) => one.id === id);
    if (!collection) throw new Refusal('SHARE_COLLECTION_NOT_FOUND', { status: 404 });
    return collection;
  }

  /** Prices, and whether something can be bought, are those of today. */
  function itemOf(line: CartLine, viewerId: string | null) {
    const { skuId, quantity, product, sku, invalidReason } = carts.itemOf(line, viewerId);
    const isProductGone = invalidReason === 'product_deleted';
    const { id, title, coverImage } = product;
    return {
      skuId,
      quantity,
      product: isProductGone ? null : { id, title, coverImage },
      sku: isProductGone || invalidReason === 'sku_deleted' ? null : sku,
      invalidReason,
    };
  }

  api.post('/cart/share-collections', async (call) => {
    const { items } = await readBody(
      call,
      z.object({ items: z.array(lineSchema).min(1).max(MOST) }),
    );
    const owner = people.byId(signedIn(call).id)!;
    const { id, title, lines } = create(owner, items.map(carts.newLine));
    return ok({ id, title, itemCount: lines.length, shareUrl: `${HERE}/share/cart/${id}` });
  });
  api.get('/cart/share-collections/:id', (call) => {
    const { ownerId, title, lines } = find(call.req.param('id'));
    const owner = people.byId(ownerId)!;
    return ok({
      title,
      owner: { name: publicName(owner), image: owner.image },
      summary: { itemCount: lines.length },
      items: lines.map((line) => itemOf(line, call.var.viewer?.id ?? null)),
    });
  });
  api.patch('/cart/share-collections/:id', async (call) => {
    const collection = find(call.req.param('id'));
    if (collection.ownerId !== signedIn(call).id) throw new Refusal('FORBIDDEN');
    const { title } = await readBody(call, z.object({ title: titleSchema }));
    collection.title = title;
    return ok({ id: collection.id, title });
  });

  return {
    seed(state) {
      for (const [id, { by, title, lines }] of Object.entries(state)) {
        const owner = people.named(by);
        const shared = lines?.map(carts.newLine) ?? carts.linesOf(owner.id).slice(0, MOST);
        create(owner, shared, { id, ...(title && { title }) });
      }
    },
  };
};
