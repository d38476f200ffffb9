/*
 * Serves a person's card and the products in their shop by their handle, without asking the
 * visitor to sign in.
 */
import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { shopCardAnswer } from '../product/product-answers';
import { createShop } from '../product/shop';

/** What everybody sees of somebody's shop. That of a newcomer is empty. */
export const shops: Feature = (toolkit) => {
  const { api, people } = toolkit;
  const shop = toolkit.shared(createShop);

  api.get('/shop/:username', (call) =>
    ok(people.card(people.named(call.req.param('username')).id)),
  );
  api.get('/shop/:username/products', (call) => {
    const { id } = people.named(call.req.param('username'));
    // Filtering comes before paging, so that pages are cut from visible products alone. The latest
    // listing leads, and a product without listedAt counts as 0 and goes last. The filter makes a
    // new array, so sorting it leaves the shop's own order untouched.
    const theirs = shop
      .all()
      .filter(({ ownerId, status }) => ownerId === id && status !== 'UNLISTED')
      .sort((one, other) => (other.listedAt ?? 0) - (one.listedAt ?? 0));
    const { items, nextCursor } = pageByCursor(call, theirs);
    return ok({ items: items.map((product) => shopCardAnswer(toolkit, product)), nextCursor });
  });
};
