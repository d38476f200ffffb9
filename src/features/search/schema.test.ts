import { nextOffset, type SearchResultsPage } from './schema';

const block = (length: number, total: number) => ({ items: Array(length).fill({}), total });

test.each<[string, Omit<SearchResultsPage, 'offset'>, number | null]>([
  ['goes on behind what came', { products: block(20, 45) }, 40],
  ['goes on behind a short page, too', { products: block(3, 45) }, 23],
  ['ends with the total', { products: block(20, 40) }, null],
  ['ends when nothing came, whatever the total says', { products: block(0, 45) }, null],
  ['ends when the server can do no more', { products: block(20, 45), degraded: true }, null],
  ['ends without results of its type', { shops: block(20, 45) }, null],
])('paging %s', (_case, page, next) => {
  expect(nextOffset({ ...page, offset: 20 }, 'products')).toBe(next);
});
