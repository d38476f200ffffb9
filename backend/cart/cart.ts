import { z } from 'zod';

import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { type CartLine, createCarts } from './carts';
import type { NewLine } from './first-carts';

const quantity = z.int().min(1).max(9999);
const lineSchema = z.object({ skuId: z.string(), quantity });
const changeSchema = z.object({ selected: z.boolean(), quantity }).partial();

/** Lines by the handles of their owners. */
type CartState = Record<string, NewLine[]>;

export const cart: Feature<CartState> = (toolkit) => {
  const { api, people } = toolkit;
  const carts = toolkit.shared(createCarts);

  const myCart = (call: Call) => carts.answer(signedIn(call).id);
  const find = (call: Call): CartLine => {
    const line = carts.linesOf(signedIn(call).id).find(({ id }) => id === call.req.param('id'));
    if (!line) throw new Refusal('NOT_FOUND');
    return line;
  };

  api.get('/cart', (call) => ok(myCart(call)));
  api.delete('/cart', (call) => {
    const { scope } = readQuery(call, z.object({ scope: z.enum(['all', 'invalid']) }));
    carts.remove(signedIn(call).id, (line) => scope === 'all' || !carts.canBuy(line));
    return ok(myCart(call));
  });
  api.post('/cart/items', async (call) => {
    const line = await readBody(call, lineSchema);
    carts.add(signedIn(call).id, line.skuId, line.quantity);
    return ok(myCart(call));
  });

  // Ahead of single lines, which would take "batch" for an id.
  api.post('/cart/items/batch', async (call) => {
    const { id } = signedIn(call);
    const { items } = await readBody(call, z.object({ items: z.array(lineSchema).min(1) }));
    const skipped = items.flatMap((line) => {
      try {
        carts.add(id, line.skuId, line.quantity);
        return [];
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        return [{ skuId: line.skuId, reason: error.code }];
      }
    });
    return ok({ cart: myCart(call), added: items.length - skipped.length, skipped });
  });
  api.delete('/cart/items/batch', async (call) => {
    const { itemIds } = await readBody(call, z.object({ itemIds: z.array(z.string()) }));
    carts.remove(signedIn(call).id, ({ id }) => itemIds.includes(id));
    return ok({ cart: myCart(call) });
  });

  api.patch('/cart/items/:id', async (call) => {
    Object.assign(find(call), await readBody(call, changeSchema));
    return ok(myCart(call));
  });
  api.delete('/cart/items/:id', (call) => {
    carts.remove(signedIn(call).id, ({ id }) => id === call.req.param('id'));
    return ok(myCart(call));
  });
  api.put('/cart/items/:id/sku', async (call) => {
    const line = find(call);
    const { skuId } = await readBody(call, z.object({ skuId: z.string() }));
    carts.check(skuId);
    const personId = signedIn(call).id;
    const same = carts.linesOf(personId).find((other) => other.skuId === skuId && other !== line);
    if (same) {
      same.quantity += line.quantity;
      same.selected ||= line.selected;
      carts.remove(personId, (other) => other === line);
    } else line.skuId = skuId;
    return ok(myCart(call));
  });

  return {
    seed(state) {
      for (const [username, lines] of Object.entries(state)) {
        carts.fill(people.named(username).id, lines);
      }
    },
  };
};
