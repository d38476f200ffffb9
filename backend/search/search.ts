import { z } from 'zod';

import { shownOn } from '../art/shown';
import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { finderFor } from '../core/finding';
import { pageByOffset } from '../core/paging';
import type { Person } from '../core/people';
import { asTyped, bilingual, bilingualLines, wordingFor } from '../core/wording';
import { createCreators } from '../creator/creators';
import { BLANKS } from '../product/blanks';
import { mainImageOf, shopCardAnswer } from '../product/product-answers';
import { createShop, type ShopProduct } from '../product/shop';

const HOT = bilingualLines(`
  锦鲤 = Koi
  卫衣 = Hoodie
  花 = Flowers
  帆布包 = Tote bag
  小猫 = Cat
  山 = Mountain
  早安 = Good morning`);
/** By the handles of those who have told. */
const PROFESSIONS = new Map([
  ['linxi', bilingual('插画师', 'Illustrator')],
  ['shanyue', bilingual('版画家', 'Printmaker')],
  ['leotan', bilingual('平面设计师', 'Graphic designer')],
  ['norakim', bilingual('陶艺师', 'Potter')],
  ['jonas', bilingual('建筑系学生', 'Student of architecture')],
]);
const LONGEST_HISTORY = 12;

const searchSchema = z.object({
  q: z.string().trim().min(1),
  type: z.enum(['products', 'shops']),
  sort: z.enum(['relevance', 'sales', 'price_asc', 'price_desc']).default('relevance'),
  offset: z.coerce.number().default(0),
});
const deletionSchema = z.union([z.object({ all: z.literal(true) }), z.object({ id: z.string() })]);

type Entry = { id: string; keyword: string };
type Seed = {
  /** What people searched for, by their handles, the latest first. */
  history?: Record<string, string[]>;
  /** From this offset on, the search is overloaded. */
  overloadedFrom?: number;
  /** So many more products, which look like those of the shop. */
  copies?: number;
};

const blankOf = ({ categoryKey }: ShopProduct) =>
  Object.values(BLANKS).find(({ category }) => category[0] === categoryKey);

/** The app shows no others. */
const isShown = (product: ShopProduct) =>
  product.status === 'LISTED' && Boolean(mainImageOf(product)?.width);

const ORDERS: Record<string, (one: ShopProduct, other: ShopProduct) => number> = {
  sales: (one, other) => (other.totalSales ?? 0) - (one.totalSales ?? 0),
  price_asc: (one, other) => one.price - other.price,
  price_desc: (one, other) => other.price - one.price,
};

export const search: Feature<Seed> = (toolkit) => {
  const { api, people, shared } = toolkit;
  const shop = shared(createShop);
  const creators = shared(createCreators);
  const histories = new Map<string, Entry[]>();
  let lastEntry = 0;
  let overloadedFrom = Infinity;

  const historyOf = (person: Person) => histories.get(person.id) ?? [];
  function note(person: Person, keyword: string): void {
    const others = historyOf(person).filter((entry) => entry.keyword !== keyword);
    const entry = { id: `search-${(lastEntry += 1)}`, keyword };
    histories.set(person.id, [entry, ...others].slice(0, LONGEST_HISTORY));
  }
  const seed = ({ history = {}, overloadedFrom: offset = Infinity, copies = 0 }: Seed) => {
    overloadedFrom = offset;
    const originals = shop.all();
    for (let index = 0; index < copies; index += 1) {
      const original = originals[index % originals.length]!;
      shop.add({ ...original, id: `${original.id}-copy-${index}` });
    }
    for (const [username, keywords] of Object.entries(history)) {
      const person = people.named(username);
      histories.set(person.id, []);
      for (const keyword of keywords.toReversed()) note(person, keyword);
    }
  };
  seed({ history: { linxi: ['锦鲤', '帆布包 植物', 'hoodie', '猫咪T恤', '山'] } });

  function findProducts(q: string, sort: string): ShopProduct[] {
    const has = finderFor(q);
    const found = shop
      .all()
      .filter(isShown)
      .flatMap((product) => {
        const blank = blankOf(product);
        const named = [product.title, blank?.name, blank?.category[1]];
        const seen = [...named, shownOn(mainImageOf(product)?.url)];
        const all = [...seen, people.byId(product.ownerId)?.name];
        const rank = [named, seen, all].findIndex((texts) => has(...texts));
        return rank < 0 ? [] : [{ product, rank }];
      });
    const bySales = ORDERS.sales!;
    return found
      .sort((one, other) => one.rank - other.rank || bySales(one.product, other.product))
      .map(({ product }) => product)
      .sort(ORDERS[sort] ?? (() => 0));
  }

  function findShops(q: string, sort: string): Person[] {
    const owners = new Set(findProducts(q, 'sales').map(({ ownerId }) => ownerId));
    const sellers = new Set(shop.all().map(({ ownerId }) => ownerId));
    const found = people.all().filter(({ id }) => sellers.has(id));
    const has = finderFor(q);
    const isNamed = ({ name, username }: Person) => has(name, username);
    const shops = [
      ...found.filter(isNamed),
      ...found.filter((person) => !isNamed(person) && owners.has(person.id)),
    ];
    if (sort !== 'sales') return shops;
    return shops.sort((one, other) => shop.salesOf(other.id) - shop.salesOf(one.id));
  }
  function shopAnswer({ id, username, displayUsername, name, image }: Person) {
    return {
      id,
      username,
      displayUsername,
      name,
      avatarUrl: image,
      verified: creators.isVerified(id),
      profession: PROFESSIONS.get(username) ?? null,
      productCount: shop
        .all()
        .filter(({ ownerId, status }) => ownerId === id && status === 'LISTED').length,
      totalSales: shop.salesOf(id),
    };
  }

  api.get('/search', (call) => {
    const { q, type, sort, offset } = readQuery(call, searchSchema);
    if (offset >= overloadedFrom) return ok({ degraded: true });
    if (offset === 0 && call.var.viewer) note(call.var.viewer, q);
    if (type === 'shops') {
      const { items, total } = pageByOffset(call, findShops(q, sort));
      return ok({ shops: { items: items.map(shopAnswer), total } });
    }
    const { items, total } = pageByOffset(call, findProducts(q, sort));
    return ok({
      products: { items: items.map((product) => shopCardAnswer(toolkit, product)), total },
    });
  });

  api.get('/search/history', (call) => {
    const entries = historyOf(signedIn(call));
    return ok({ items: entries.map(({ id, keyword }) => ({ id, keyword: asTyped(keyword) })) });
  });
  api.delete('/search/history', async (call) => {
    const person = signedIn(call);
    const deletion = await readBody(call, deletionSchema);
    const kept = historyOf(person).filter(({ id }) => 'id' in deletion && id !== deletion.id);
    histories.set(person.id, kept);
    return ok({});
  });

  api.get('/search/hot', () => ok({ items: HOT.map((keyword) => ({ keyword })) }));
  api.get('/search/suggest', (call) => ok({ items: suggest(call) }));

  function suggest(call: Call) {
    const { q, limit } = readQuery(
      call,
      z.object({ q: z.string().trim().min(1), limit: z.coerce.number().default(10) }),
    );
    const wording = wordingFor(call);
    const has = finderFor(q);
    const offered = shop.all().filter(isShown);
    const kinds = offered.map((product) => blankOf(product)?.name ?? '');
    const designs = offered.map(({ title }, index) => title.replace(` ${kinds[index]}`, ''));
    const all = [...HOT, ...kinds, ...designs].filter((keyword) => has(keyword));
    return [...new Set(all.map(wording))]
      .sort((one, other) => one.length - other.length)
      .slice(0, limit)
      .map((keyword) => ({ type: 'keyword', keyword }));
  }

  return { seed };
};
