import { z } from 'zod';

import { HERE, ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { bilingual } from '../core/wording';

const MOST = 50;
const lineSchema = z.object({ skuId: z.string(), quantity: z.int().min(1) });

/** Selections of carts that people share with a link. */
export const shareCollections: Feature = ({ api }) => {
  const collections: object[] = [];
  api.post('/cart/share-collections', async (call) => {
    const { id: ownerId, name } = signedIn(call);
    const { items } = await readBody(
      call,
      z.object({ items: z.array(lineSchema).min(1).max(MOST) }),
    );
    const id = `collection-${collections.length + 1}`;
    const title = bilingual(`${name}的好物清单`, `Picked by ${name}`);
    collections.push({ id, ownerId, title, items });
    return ok({ id, title, itemCount: items.length, shareUrl: `${HERE}/share/cart/${id}` });
  });
};
