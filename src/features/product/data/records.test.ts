/*
 * Checks the pure functions behind the product page: choosing and ordering pictures, sorting sizes
 * and lines, picking a SKU, recommending a size and deciding how somebody may buy. Pictures are
 * built by parsing a whole product, so they have the shape the app really gets, while SKUs and the
 * size grid are plain objects. The tests share no changing state and can run in any order.
 */
import { derivePurchaseMode, getWholesaleMinimumState } from './availability';
import {
  getCoverImage,
  getSortedImages,
  partitionProductDetailImages,
  resolveImageAspectRatio,
  selectFullscreenModelGalleryImages,
  selectFullscreenPreview,
} from './images';
import { type Product, type ProductColor, productSchema } from './schema';
import { getRecommendedSize } from './size-table';
import { getAvailableSizes, pickPreviewSkuId, sortLines, sortSizes } from './skus';

/**
 * The position of a row becomes both its id and its sort order, so expected ids below are row
 * numbers. The extra fields are spread last and can replace the order.
 */
const images = (...rows: [type: string, color?: string | null, more?: object][]) =>
  productSchema.parse({
    id: 'tee',
    title: 'Tee',
    price: 99,
    images: rows.map(([imageType, color_identifier, more], index) => ({
      id: String(index),
      url: `${index}.jpg`,
      imageType,
      color_identifier,
      sortOrder: index,
      ...more,
    })),
  }).images;

test.each([
  ['the flat picture of the colour', 'white', '2'],
  ['any picture of the colour', 'RED', '3'],
  ['the main picture without one of the colour', 'navy', '1'],
  ['the main picture without a colour', undefined, '1'],
])('cover: %s', (_case, color, id) => {
  // For "white", rows 0 and 2 match in any letter case, and the flat one wins although it comes
  // later. "navy" matches none, so the main picture, row 1, stands in.
  const pictures = images(
    ['MODEL', 'White'],
    ['COVER', null, { isMain: true }],
    ['FLAT', 'WHITE'],
    ['MODEL', 'red'],
  );
  expect(getCoverImage(pictures, { color })?.id).toBe(id);
});

test('pictures find their place on the page, however their type is written', () => {
  const parts = partitionProductDetailImages(
    images([' cover '], ['FULLSCREEN_MODEL'], ['SHOWCASE'], ['DETAIL'], ['PATTERN']),
  );
  // The parts come in the order in which the function returns them: ordinary, gallery, showcase,
  // detail. Rows 1 and 4 have types that belong to none of these.
  const ids = Object.values(parts).map((part) => part.map(({ id }) => id).join());
  expect(ids).toEqual(['0,2,3', '0', '2', '3']);
});

test('the main picture comes first, the others by their order', () => {
  // The sort orders are 5, 1 and 2. The last row still leads because it is the main picture, and
  // then 1 goes before 5.
  const pictures = images(
    ['FLAT', null, { sortOrder: 5 }],
    ['FLAT'],
    ['FLAT', null, { isMain: true }],
  );
  expect(getSortedImages(pictures).map(({ id }) => id)).toEqual(['2', '1', '0']);
});

test('without a large photo of a side, all of them are shown', () => {
  // The second picture has no side, so " front" finds only the first. "back" finds neither, which
  // brings both back.
  const pictures = images(['FULLSCREEN_MODEL', null, { side: 'Front' }], ['fullscreen_model']);
  const count = (side: string) => selectFullscreenModelGalleryImages(pictures, [side]).length;
  expect([count(' front'), count('back')]).toEqual([1, 2]);
});

test('the first colour with a large photo of these sides is shown by those', () => {
  const type = 'FULLSCREEN_MODEL';
  // White is passed over: its front picture has another type, and its large one shows a sleeve.
  // Black has both sides, with orders 9 and 3, hence row 3 before row 2.
  const pictures = images(
    ['MODEL', 'WHITE', { side: 'front' }],
    [type, 'WHITE', { side: 'sleeve' }],
    [type, 'black', { side: 'Front', sortOrder: 9 }],
    [type, 'BLACK', { side: 'back' }],
  );
  const colors = ['WHITE', 'BLACK'].map((colorIdentifier) => ({ colorIdentifier }) as ProductColor);
  const shown = selectFullscreenPreview(pictures, colors, ['front', 'Back']);
  expect(shown?.color).toBe(colors[1]);
  expect(shown?.images.map(({ id }) => id)).toEqual(['3', '2']);
  // With no surfaces nothing can match, and the result is null, whereas the gallery function falls
  // back to all large photos.
  expect(selectFullscreenPreview(pictures, colors, [])).toBeNull();
});

// The fallback passed below is 2 and not the default 1, so these rows also show that the argument
// is used.
test.each([
  [1200, 1600, 0.75],
  [0, 1600, 2],
  [1200, -1, 2],
  [undefined, 1600, 2],
  ['1200', 1600, 2],
  [Infinity, 1600, 2],
])('%p × %p', (width, height, ratio) => {
  expect(resolveImageAspectRatio(width, height, 2)).toBe(ratio);
});

const sku = (id: string, price: number, fields: object = {}) => ({
  id,
  productId: 'tee',
  color: 'WHITE',
  size: 'M',
  skuMaterial: 'DEFAULT',
  skuType: 'T_SHIRT',
  skuCode: '',
  price,
  isActive: true,
  ...fields,
});

test('sizes stand in the order of the catalogue, unknown ones behind', () => {
  // The known sizes follow the catalogue. XS and 10 are not in it and come out as 10, XS, the
  // reverse of how they went in.
  const sorted = sortSizes(['XL', 'XS', 'S', 'M', '10'], ['S', 'M', 'L', 'XL']);
  expect(sorted.join()).toBe('S,M,XL,10,XS');
  const skus = [
    sku('a', 9, { size: 'L' }),
    sku('b', 9),
    sku('c', 9, { skuMaterial: 'LINEN' }),
    sku('d', 9, { size: 'S', isActive: false }),
    sku('e', 9, { size: 'S', color: 'white' }),
  ];
  // The two active SKUs in M give a single M. S is left out: one SKU is inactive, and the colour
  // of the other is written "white", which does not count as "WHITE" here.
  expect(getAvailableSizes(skus, 'WHITE', ['S', 'M', 'L'])).toEqual(['M', 'L']);
});

test('lines stand by colour, material and size, and colours as asked or as they come', () => {
  const lines = ['red C M', 'black C M', 'white L M', 'white C XXS', 'white C L', 'white C M'];
  // Without a colour order, colours keep the order of their first line: red, black, white. With
  // one, red is not named and goes last. XXS is not among the sizes and so follows L.
  const sorted = (colorOrder?: string[]) =>
    sortLines(
      lines.map((text) => {
        const [color = '', material = '', size = ''] = text.split(' ');
        return { color, material, size, text };
      }),
      ['S', 'M', 'L'],
      colorOrder,
    ).map(({ text }) => text);
  const white = ['white C M', 'white C L', 'white C XXS', 'white L M'];
  expect(sorted(['white', 'black'])).toEqual([...white, 'black C M', 'red C M']);
  expect(sorted()).toEqual(['red C M', 'black C M', ...white]);
});

test.each([
  ['the chosen one', 'gone', 49, 'gone'],
  ['the one at the price of the product', null, 59, 'a'],
  ['the first of the cheapest', null, 10, 'c'],
])('price shown before a choice: %s', (_case, selected, price, expected) => {
  // The inactive SKU costs exactly 10 but is not picked, so that case falls to the cheapest active
  // ones, c and d, and c comes first. A chosen id is returned even when no SKU has it.
  const skus = [sku('off', 10, { isActive: false }), sku('a', 59), sku('c', 49), sku('d', 49)];
  expect(pickPreviewSkuId(skus, selected, price)).toBe(expected);
});

/**
 * Just the first height and the first two weights are readable ranges. The cases expect the others
 * to go on in steps of 5, so 163 cm belongs to row 2 and 57 kg to column 2.
 */
const grid = {
  weightHeaders: ['45-50', '50-55', 'much', 'more'],
  data: ['150-155', '', '', '', ''].map((height, row) => ({
    height,
    sizes: row === 2 ? ['S', 'M/L', 'M /', 'XL'] : ['low', '', 'high', 'far'],
  })),
};
// In row 2, 52 kg meets "M/L", from which the preference takes a side, and 57 kg meets the
// incomplete "M /", which gives null. Values beyond the grid use its nearest edge: 140 cm and 120
// kg end in the first row and last column, "far".
test.each([
  [163, 52, 'larger', 'L'],
  [163, 52, 'smaller', 'M'],
  [163, 57, 'larger', null],
  [140, 120, 'larger', 'far'],
  [190, 45, 'larger', 'low'],
  [150, 51, 'larger', null],
  [NaN, 51, 'larger', null],
] as const)('%d cm and %d kg, the %s one: %s', (height, weight, preference, size) => {
  expect(getRecommendedSize(height, weight, grid, preference)).toBe(size);
});

// The second guest has an empty id equal to the owner's empty id, and still pays retail because an
// empty viewer never counts as owner. The withdrawn product is blocked since an unlisted one may
// be bought only if it has no listing date.
test.each<[string, Partial<Product>, string | null, string]>([
  ['a guest', {}, null, 'retail'],
  ['a guest, and the owner is unknown', { userId: '' }, '', 'retail'],
  ['its creator', {}, 'aju', 'creator-wholesale'],
  ['its creator before it was listed', { status: 'UNLISTED' }, 'aju', 'retail'],
  ['withdrawn', { status: 'UNLISTED', listedAt: '2026-01-01' }, null, 'blocked'],
  ['delisted', { status: 'DELISTED' }, null, 'blocked'],
  ['in a state that is new to this app', { status: 'PAUSED' }, null, 'blocked'],
])('who buys how: %s', (_case, fields, viewerId, mode) => {
  const product = { status: 'LISTED', listedAt: null, userId: 'aju', ...fields };
  expect(derivePurchaseMode(product, viewerId)).toBe(mode);
  // An unsettled identity blocks even the rows that could otherwise buy.
  expect(derivePurchaseMode(product, viewerId, true)).toBe('blocked');
});

// 2.7 pieces count as 2, so 3 of 5 are missing. A minimum of 0 is raised to 1, which is why 0
// pieces do not meet it.
test.each([
  [2.7, 5, false, 3],
  [7, 0, true, 0],
  [0, 0, false, 1],
])('%d pieces of at least %d', (quantity, minimum, isMet, remaining) => {
  expect(getWholesaleMinimumState(quantity, minimum)).toEqual({ isMet, remaining });
});
