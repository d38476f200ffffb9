import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { Refusal } from '../core/refusal';
import { shopCardAnswer } from '../product/product-answers';
import { createShop } from '../product/shop';
import { createCreators } from './creators';

/** What everybody sees of a creator's shop. */
export const shops: Feature = (toolkit) => {
  const { api, people } = toolkit;
  const shop = toolkit.shared(createShop);
  const creators = toolkit.shared(createCreators);
  const ownerOf = (username: string) => {
    const person = people.named(username);
    if (!creators.isVerified(person.id)) throw new Refusal('NOT_FOUND');
    return person;
  };

  api.get('/shop/:username', (call) => ok(people.card(ownerOf(call.req.param('username')).id)));
  api.get('/shop/:username/products', (call) => {
    const { id } = ownerOf(call.req.param('username'));
    const theirs = shop
      .all()
      .filter(({ ownerId, status }) => ownerId === id && status !== 'UNLISTED')
      .sort((one, other) => (other.listedAt ?? 0) - (one.listedAt ?? 0));
    const { items, nextCursor } = pageByCursor(call, theirs);
    return ok({ items: items.map((product) => shopCardAnswer(toolkit, product)), nextCursor });
  });
};
