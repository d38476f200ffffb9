import { Image } from 'expo-image';

import { prefetchImages } from './banner-images';

/** Android answers once the last picture has come, or the first is missing, and so never for none. */
const prefetch = jest.spyOn(Image, 'prefetch').mockImplementation((urls) => {
  if (urls.length === 0) return new Promise(() => {});
  return Promise.resolve(![...urls].some((url) => url.includes('gone')));
});

const [a, b, gone] = ['a', 'b', 'gone'].map((name) => `https://pictures.test/${name}.jpg`);

test.each([
  ['each once', [a!, b!, a!], true, [a, b]],
  ['one of them cannot be had', [gone!, b!], false, [gone, b]],
  ['only what has an address on the web', ['file:///a.jpg', 'a.jpg', b!], true, [b]],
  ['none', ['a.jpg'], true, undefined],
])('pictures are fetched ahead: %s', async (_case, urls, works, fetched) => {
  prefetch.mockClear();
  expect(await prefetchImages(urls, 'source')).toBe(works);
  expect(prefetch.mock.calls[0]?.[0]).toEqual(fetched);
});
