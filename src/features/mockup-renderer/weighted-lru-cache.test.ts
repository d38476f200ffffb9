import { estimateRgbaBytes, WeightedLruCache } from './weighted-lru-cache';

function createCache(limits: { maxEntries?: number; maxBytes?: number } = {}) {
  const evicted: string[] = [];
  const onEvict = (value: string) => evicted.push(value);
  const cache = new WeightedLruCache<string>({ maxEntries: 3, maxBytes: 100, ...limits, onEvict });
  return { cache, evicted };
}

test('what was used last stays', () => {
  const { cache, evicted } = createCache();
  for (const name of ['a', 'b', 'c']) cache.set(name, name, 10);
  cache.get('a');
  cache.set('d', 'd', 10);
  expect(evicted).toEqual(['b']);
  expect([cache.get('a'), cache.get('b')]).toEqual(['a', undefined]);
  expect(cache.estimatedBytes).toBe(30);
});

test('one value above the size pushes out all others and stays', () => {
  const { cache, evicted } = createCache();
  for (const name of ['a', 'b']) cache.set(name, name, 10);
  cache.set('large', 'large', 1000);
  expect(evicted).toEqual(['a', 'b']);
  expect(cache.get('large')).toBe('large');
});

test('the same value again changes only its weight; another one replaces it', () => {
  const { cache, evicted } = createCache();
  cache.set('a', 'first', 10);
  cache.set('a', 'first', 20.5);
  expect([evicted, cache.estimatedBytes]).toEqual([[], 21]);
  cache.set('a', 'second', 5);
  expect([evicted, cache.estimatedBytes]).toEqual([['first'], 5]);
  cache.clear();
  expect([evicted, cache.size, cache.estimatedBytes]).toEqual([['first', 'second'], 0, 0]);
});

test('limits below one are refused', () => {
  expect(() => createCache({ maxEntries: 0 })).toThrow('WeightedLruCache limits must be positive');
});

test.each([
  [1.5, 2, 16],
  [0, 10, 0],
  [10, Number.NaN, 0],
  [Infinity, 10, 0],
])('a picture of %p by %p takes %p bytes', (width, height, bytes) => {
  expect(estimateRgbaBytes(width, height)).toBe(bytes);
});
