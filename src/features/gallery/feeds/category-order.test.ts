import { mergeGalleryCategoryOrder } from './category-order';

const categories = [
  { key: 'a', name: 'A', sortOrder: 3 },
  { key: 'b', name: 'B', sortOrder: 1 },
  { key: 'c', name: 'C', sortOrder: 2 },
  { key: 'd', name: 'D', sortOrder: 2 },
];

test.each([
  ['nothing saved: the order of the server, ties as they came', undefined, 'bcda'],
  ['saved keys come first', ['a', 'd'], 'adbc'],
  ['unknown and repeated keys count for nothing', ['c', 'gone', 'c'], 'cbda'],
])('%s', (_case, saved, expected) => {
  const keys = mergeGalleryCategoryOrder(categories, saved).map(({ key }) => key);
  expect(keys.join('')).toBe(expected);
});
