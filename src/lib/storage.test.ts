import {
  cacheStorage,
  dropKept,
  getCached,
  keepIfPossible,
  mmkvStorageAdapter,
  readKept,
  setCache,
  storage,
} from './storage';

afterEach(() => jest.useRealTimers());

test('an entry is fresh up to its last millisecond and then removed', () => {
  jest.useFakeTimers({ now: 1000 });
  setCache('district', [1], 50);
  jest.setSystemTime(1050);
  expect(getCached('district')).toEqual([1]);
  jest.setSystemTime(1051);
  expect(getCached('district')).toBeNull();
  expect(cacheStorage.getString('district')).toBeUndefined();
});

test.each(['{half', 'null', '5', '{}', '{"data":1,"expiry":"soon"}'])(
  'a damaged entry is removed and read as absent: %s',
  (text) => {
    cacheStorage.set('damaged', text);
    expect(getCached('damaged')).toBeNull();
    expect(cacheStorage.getString('damaged')).toBeUndefined();
  },
);

test('the two stores keep their keys apart', () => {
  storage.set('same', 'settings');
  setCache('same', 'cached');
  expect(storage.getString('same')).toBe('settings');
});

test('a store that the full phone cannot keep goes on without', () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.spyOn(storage, 'set').mockImplementationOnce(() => {
    throw new Error('No space left');
  });
  expect(() => mmkvStorageAdapter.setItem('cart', '{}')).not.toThrow();
});

test('what a full phone cannot delete is gone all the same, until there is something new', () => {
  keepIfPossible('order', 'first');
  const remove = jest.spyOn(storage, 'remove').mockReturnValue(false);
  dropKept('order');
  expect(readKept('order')).toBeUndefined();
  remove.mockRestore();
  keepIfPossible('order', 'second');
  expect(readKept('order')).toBe('second');
});
