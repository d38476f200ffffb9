import { z } from 'zod';

import { readQuery, type Call } from './answers';

const count = z.coerce.number().int();
const size = count.min(1).max(100).optional();
const querySchema = z.object({
  cursor: count.min(0).default(0),
  offset: count.min(0).default(0),
  page: count.min(1).default(1),
  limit: size,
  pageSize: size,
});

function read(call: Call, usualSize: number) {
  const query = readQuery(call, querySchema);
  return { ...query, size: query.limit ?? query.pageSize ?? usualSize };
}

/** The form of feeds: the answer says where the next page begins. */
export function pageByCursor<Item>(call: Call, all: Item[], usualSize = 20) {
  const { cursor, size } = read(call, usualSize);
  const end = cursor + size;
  return { items: all.slice(cursor, end), nextCursor: end < all.length ? String(end) : null };
}

/** The form of ledgers. Answers with `pagination` or `hasMore` are made of the same fields. */
export function pageByNumber<Item>(call: Call, all: Item[], usualSize = 20) {
  const { page, size } = read(call, usualSize);
  const items = all.slice((page - 1) * size, page * size);
  return { items, page, pageSize: size, total: all.length };
}

/** The form of orders and product search. */
export function pageByOffset<Item>(call: Call, all: Item[], usualSize = 20) {
  const { offset, size } = read(call, usualSize);
  return { items: all.slice(offset, offset + size), offset, limit: size, total: all.length };
}
