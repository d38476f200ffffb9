import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { productAnswer } from '../product/product-answers';
import { createShop } from '../product/shop';

type View = { id: string; productId: string; viewedAt: number };

/** What people looked at; each product once, the latest first. Tests add earlier views. */
export const browseHistory: Feature<Record<string, Omit<View, 'id'>[]>> = (toolkit) => {
  const { api, people } = toolkit;
  const shop = toolkit.shared(createShop);
  const seen = new Map<string, View[]>();
  const of = (personId: string) => seen.get(personId) ?? [];
  const add = (personId: string, productId: string, viewedAt: number) => {
    const others = of(personId).filter((view) => view.productId !== productId);
    const views = [{ id: `view-${productId}`, productId, viewedAt }, ...others];
    seen.set(
      personId,
      views.sort((one, other) => other.viewedAt - one.viewedAt),
    );
  };
  const entryOf = ({ id, productId, viewedAt }: View) => {
    const product = shop.all().find((one) => one.id === productId);
    if (!product) return [];
    const { title, price, priceSummary } = productAnswer(toolkit, shop, product);
    const image = product.images.find(({ isMain }) => isMain) ?? product.images[0];
    const isOffline = product.status !== 'LISTED';
    return [
      {
        id,
        productId,
        lastViewedAt: new Date(viewedAt).toISOString(),
        product: { title, price, priceSummary, imageUrl: image?.url, isOffline },
      },
    ];
  };

  api.get('/browse-history', (call) =>
    ok(pageByCursor(call, of(signedIn(call).id).flatMap(entryOf))),
  );
  api.post('/browse-history', async (call) => {
    const { id } = signedIn(call);
    const { productId } = await readBody(call, z.object({ productId: z.string() }));
    add(id, shop.find(productId).id, Date.now());
    return ok();
  });
  api.delete('/browse-history', async (call) => {
    const { id } = signedIn(call);
    const { ids } = await readBody(call, z.object({ ids: z.array(z.string()) }));
    seen.set(
      id,
      of(id).filter((view) => !ids.includes(view.id)),
    );
    return ok();
  });
  api.delete('/browse-history/all', (call) => {
    seen.delete(signedIn(call).id);
    return ok();
  });

  return {
    seed(views) {
      for (const [username, theirs] of Object.entries(views)) {
        const { id } = people.named(username);
        for (const { productId, viewedAt } of theirs) add(id, productId, viewedAt);
      }
    },
  };
};
