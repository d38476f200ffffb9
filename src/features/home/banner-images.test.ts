import { prefetchImages } from './banner-images';

// What the phone's loader has in memory, and what it has been asked for.
const mockHeld = new Set<object>();
const mockLoaded: string[] = [];
jest.mock('expo-image', () => ({
  Image: {
    // On Android it can answer a second time, which ends the app.
    prefetch: () => Promise.reject(new Error('Never to be called')),
    loadAsync: async (url: string) => {
      if (url.includes('gone')) throw new Error('No such picture');
      mockLoaded.push(url);
      const picture = { release: () => mockHeld.delete(picture) };
      mockHeld.add(picture);
      return picture;
    },
  },
}));

const [a, b, gone] = ['a', 'b', 'gone'].map((name) => `https://pictures.test/${name}.jpg`);

test.each([
  ['each once', [a!, b!, a!], true, [a, b]],
  ['all others when one cannot be had', [gone!, b!], false, [b]],
  ['only what has an address on the web', ['file:///a.jpg', 'a.jpg'], true, []],
])('pictures are fetched ahead: %s', async (_case, urls, works, loaded) => {
  mockLoaded.length = 0;
  expect(await prefetchImages(urls, 'source')).toBe(works);
  expect(mockLoaded).toEqual(loaded);
  expect(mockHeld.size).toBe(0);
});
