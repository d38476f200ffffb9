import { masonryAspectRatio } from './masonry-media';

const media = { id: 'm', uri: 'https://a.test/1.png' };

test.each([
  [{ width: 800, height: 600, aspectRatio: 2 }, 800 / 600],
  [{ width: 0, height: 600, aspectRatio: 0.75 }, 0.75],
])('%j is drawn at %d', (size, ratio) => {
  expect(masonryAspectRatio({ ...media, ...size })).toBe(ratio);
});

test.each([
  ['Missing masonry media URL: m', { uri: '   ', aspectRatio: 1 }],
  ['Invalid masonry media geometry: m', { width: 0, height: 600 }],
])('%s', (message, fault) => {
  expect(() => masonryAspectRatio({ ...media, ...fault })).toThrow(message);
});
