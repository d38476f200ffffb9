/*
 * Checks how the hero pages are ordered, which range each page falls into and which picture stands
 * for a colour. Pictures are written as short strings that also serve as their ids, so the
 * expected results read like the input. Colours are put in order before the layout, since
 * layOutHero takes them as they come.
 */
import type { ProductColor, ProductImage } from '@/features/product/data/schema';

import { layOutHero, orderColors, pickColorThumbnails } from './hero-layout';

/** As "FLAT black" or "COVER", in the order of the gallery; an asterisk marks the main picture. */
const pictures = (...names: string[]): ProductImage[] =>
  names.map((name, sortOrder) => {
    // "FLAT black*" becomes type FLAT, colour black and main. The id keeps the asterisk, which
    // tells it from a plain "FLAT black". Lower case is deliberate input: it must still match the
    // colour BLACK.
    const [imageType = '', color_identifier = null] = name.replace('*', '').split(' ');
    const isMain = name.endsWith('*');
    return { id: name, url: name, imageType, color_identifier, isMain, sortOrder };
  });
const colors = ['WHITE', 'BLACK', 'RED'].map((colorIdentifier, sortOrder): ProductColor => ({
  colorIdentifier,
  displayName: colorIdentifier,
  hexValue: '',
  sortOrder,
  isActive: true,
}));

test.each([
  [
    'the colour of a flat main picture comes first, and its pictures before all others',
    pictures('COVER', 'FLAT WHITE', 'FLAT black', 'FLAT black*', 'SHOWCASE'),
    ['FLAT black*', 'FLAT black', 'FLAT WHITE', 'COVER', 'SHOWCASE'],
    ['BLACK', 'BLACK', 'WHITE', null, null],
  ],
  [
    'behind a cover, colours keep their order',
    pictures('FLAT BLACK', 'COVER', 'COVER BLACK*', 'FLAT WHITE', 'MODEL RED'),
    ['COVER BLACK*', 'COVER', 'FLAT WHITE', 'FLAT BLACK'],
    [null, null, 'WHITE', 'BLACK'],
  ],
])('%s', (_case, images, order, shownColors) => {
  // In the first case the styles are pages 0 to 2 and the images 3 and 4. In the second, RED gets
  // no page, having only a MODEL picture.
  const { pages, ...ranges } = layOutHero(images, orderColors(colors, images));
  expect(pages.map(({ image }) => image.id)).toEqual(order);
  expect(pages.map(({ color }) => color)).toEqual(shownColors);
  for (const page of ['images', 'styles'] as const) {
    const { start, count } = ranges[page];
    const inRange = pages.slice(start, start + count);
    // Within the images each colour must be null, within the styles none may be.
    expect(inRange.every(({ color }) => (color === null) === (page === 'images'))).toBe(true);
  }
});

test('a colour is shown by its flat picture, else by any', () => {
  const images = pictures('MODEL white', 'FLAT WHITE', 'MODEL RED', 'DETAIL BLACK');
  // WHITE prefers its flat picture although a MODEL one comes earlier, RED makes do with MODEL,
  // and BLACK drops out with only a DETAIL picture.
  const shown = pickColorThumbnails(images, colors).map(({ image }) => image.id);
  expect(shown).toEqual(['FLAT WHITE', 'MODEL RED']);
});
