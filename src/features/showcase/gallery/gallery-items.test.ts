import type { ProductColor, ProductImage } from '@/features/product/data/schema';

import { galleryItemsOf, photographInColor } from './gallery-items';

const photographs = ['WHITE', 'WHITE', null, 'Black ', 'GONE'].map((colorIdentifier) => ({
  colorIdentifier,
}));

test.each([
  ['the colour is on the screen', 1, 'white', 1],
  ['another colour is chosen', 1, 'BLACK', 3],
  ['a photograph shows no colour', 2, 'WHITE', 0],
  ['a photograph shows a colour that is not sold', 4, 'BLACK', 3],
  ['no photograph shows the colour', 1, 'MOSS', 1],
  ['there is no colour', 2, '', 2],
  ['there are fewer photographs than before', 9, '', 4],
])('%s', (_case, index, color, expected) => {
  expect(photographInColor(photographs, index, color)).toBe(expected);
});

test('without photographs, the first place is kept', () => {
  expect(photographInColor([], 3, 'WHITE')).toBe(0);
});

test('a photograph names its colour as the options do', () => {
  const images = [' off-white', 'GONE', null].map((color_identifier, index) => ({
    id: `${index}`,
    url: `/${index}.jpg`,
    imageType: 'FULLSCREEN_MODEL',
    color_identifier,
    sortOrder: -index,
  })) as ProductImage[];
  const options = [{ colorIdentifier: 'OFF-WHITE' }] as ProductColor[];
  const items = galleryItemsOf(images, [], options);
  expect(items.map((item) => item.colorIdentifier)).toEqual([null, 'GONE', 'OFF-WHITE']);
});
