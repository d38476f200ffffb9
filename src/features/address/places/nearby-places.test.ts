/*
 * Runs one shuffled list through `filterAndSortPois` and compares the names that remain, in order.
 */
import { filterAndSortPois } from './nearby-places';

test('places with an address, homes first and the nearest of a kind first', () => {
  const places = [
    ['square', '110100', 5],
    ['far home', '120300', 900],
    ['unknown kind', '990000', 1],
    ['home somewhere', '120300', undefined],
    ['near home', '120300', 100],
    ['gate', '190400', 2],
    ['road', '180000', 1],
    ['nowhere', '120300', 1, ''],
  ] as const;
  const sorted = filterAndSortPois(
    places.map(([name, typeCode, distance, address = 'street']) => ({
      id: name,
      name,
      typeCode,
      distance,
      address,
    })),
  );
  // Kind outranks distance: 'unknown kind' is last at 1 m. The home without a distance follows the
  // measured homes, and 'nowhere' drops out for its empty address.
  expect(sorted.map(({ name }) => name)).toEqual([
    'near home',
    'far home',
    'home somewhere',
    'gate',
    'square',
    'road',
    'unknown kind',
  ]);
});
