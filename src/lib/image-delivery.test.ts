/*
 * Checks which preset a view gets, which addresses are rewritten for it, and how whole sources are
 * treated. Object identity is tested as closely as content, since an image view loads again for a
 * new object.
 */
import { ASSET_ORIGIN } from './config';
import {
  buildDeliveredImageSource,
  buildImageDeliveryUrl,
  selectImageDeliveryPreset,
} from './image-delivery';

/**
 * Setting a search parameter encodes the slashes and commas of the processing steps.
 */
const CARD = 'x-oss-process=image%2Fresize%2Cw_640%2Fformat%2Cwebp%2Fquality%2Cq_80';
const asset = (path: string) => `${ASSET_ORIGIN}${path}`;

// 160 × 2 is exactly 320 and fits the thumbnail; 160.25 × 2 rounds to 321 and needs the next size.
// 700 × 3 is 2100, more than the largest preset has, and takes that one.
test.each([
  [160, 2, 'thumbnail'],
  [160.25, 2, 'card'],
  [400, 3, 'detail'],
  [700, 3, 'large'],
  [1, 1, 'icon'],
])('a view of %s dp at %s pixels each takes %s', (width, ratio, preset) => {
  expect(selectImageDeliveryPreset(width, ratio)).toBe(preset);
});

test.each([
  [0, 0, 'Image delivery width must be positive: 0'],
  [NaN, 1, 'Image delivery width must be positive: NaN'],
  [100, 0, 'Image delivery pixel ratio must be positive: 0'],
])('a view of %s dp at %s is refused', (width, ratio, message) => {
  expect(() => selectImageDeliveryPreset(width, ratio)).toThrow(new RangeError(message));
});

// Adding the parameter writes the whole query anew, so %20 turns into +. Only the path's ending
// counts, which is why name=b.gif does not stop delivery.
test.each([
  [asset('/a.png'), asset(`/a.png?${CARD}`)],
  [asset('/a.png?v=1%202#top'), asset(`/a.png?v=1+2&${CARD}#top`)],
  [asset('/a.png?name=b.gif'), asset(`/a.png?name=b.gif&${CARD}`)],
  [asset('/a.png').replace('http', 'HTTP'), asset(`/a.png?${CARD}`)],
])('delivers %s', (url, delivered) => {
  expect(buildImageDeliveryUrl(url, 'card')).toBe(delivered);
});

test.each([
  asset('/a.GIF'),
  asset('/a.svg?v=1'),
  asset('/a.png?x-oss-process=image/resize,w_9'),
  asset('/a.png?Expires=1&OSSAccessKeyId=2&Signature=3'),
  asset('/a.png?x-oss-signature=3'),
  ASSET_ORIGIN.replace('//', '//cdn.'),
  'https://example.com/a.png',
  'data:image/png;base64,AA==',
  'file:///a.png',
  '/a.png',
  'http://',
  '',
])('leaves "%s" alone', (url) => {
  expect(buildImageDeliveryUrl(url, 'card')).toBe(url);
});

test('a record gets an address and a cache key of its own for each size', () => {
  const source = { uri: asset('/a.png'), cacheKey: 'a', headers: { a: 'b' } };
  const card = buildDeliveredImageSource(source, 'card');
  expect(card).toEqual({ ...source, uri: asset(`/a.png?${CARD}`), cacheKey: 'a#delivery-640-80' });
  expect(buildDeliveredImageSource(source, 'card')).toBe(card);
  // Presets from 900 pixels up use quality 82, smaller ones 80.
  expect(buildDeliveredImageSource(source, 'detail').cacheKey).toBe('a#delivery-1280-82');
  expect(buildDeliveredImageSource({ uri: source.uri }, 'card')).not.toHaveProperty('cacheKey');
});

test('what is not delivered comes back as the same object', () => {
  const animated = { uri: asset('/a.webp'), isAnimated: true };
  for (const source of [animated, { uri: 'https://example.com/a' }, { uri: '' }, 7, null, [7]]) {
    expect(buildDeliveredImageSource(source, 'card')).toBe(source);
  }
  expect(buildDeliveredImageSource([asset('/a.png'), animated, 7], 'card')).toEqual([
    asset(`/a.png?${CARD}`),
    animated,
    7,
  ]);
});
