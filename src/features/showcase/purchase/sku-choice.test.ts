import type { Product, ProductColor, ProductSku } from '@/features/product/data/schema';

import {
  candidateSkus,
  defaultSku,
  offeredColors,
  offeredSizes,
  skuInColor,
  skuInSize,
} from './sku-choice';

const skusOf = (...ids: string[]) =>
  ids.map((id) => {
    const [color = '', skuMaterial = '', size = ''] = id.split(' ');
    return { id, color, skuMaterial, size, isActive: true } as ProductSku;
  });
const skus = skusOf(
  'WHITE COTTON M',
  'WHITE FLEECE L',
  'BLACK COTTON M',
  'BLACK COTTON L',
  'BLACK FLEECE L',
  'MOSS FLEECE S',
);
const sku = (id: string) => skus.find((each) => each.id === id)!;

test.each([
  ['the colour of the link, in any letter case', 'black', 'BLACK COTTON M'],
  ['a colour that is not sold', 'pink', 'WHITE COTTON M'],
  ['no colour', undefined, 'WHITE COTTON M'],
  ['an empty colour', '', 'WHITE COTTON M'],
])('begins with %s', (_case, color, expected) => {
  expect(defaultSku(skus, color)?.id).toBe(expected);
});

test.each([
  ['keeps size and material', 'BLACK FLEECE L', 'WHITE', 'WHITE FLEECE L'],
  ['keeps the size rather than the material', 'WHITE COTTON M', 'BLACK', 'BLACK COTTON M'],
  ['keeps the size in another material', 'BLACK COTTON L', 'WHITE', 'WHITE FLEECE L'],
  ['keeps at least the material', 'BLACK FLEECE L', 'MOSS', 'MOSS FLEECE S'],
  ['takes the first where nothing fits', 'BLACK COTTON L', 'MOSS', 'MOSS FLEECE S'],
  ['finds nothing in a colour that is not sold', 'BLACK COTTON L', 'PINK', undefined],
])('another colour %s', (_case, from, color, expected) => {
  expect(skuInColor(skus, color, sku(from))?.id).toBe(expected);
});

test('a size that comes only in another material changes the material, and the sizes with it', () => {
  const chosen = skuInSize(skus, 'L', sku('WHITE COTTON M'))!;
  expect(chosen.id).toBe('WHITE FLEECE L');
  expect(offeredSizes(skus, chosen, ['M', 'L'])).toEqual(['L']);
  expect(offeredSizes(skus, sku('BLACK COTTON M'), ['M', 'L'])).toEqual(['M', 'L']);
});

test('colours are offered by their records, and by their codes without them', () => {
  const record = (colorIdentifier: string, isActive = true) =>
    ({ colorIdentifier, displayName: colorIdentifier.toLowerCase(), isActive }) as ProductColor;
  const names = (records?: ProductColor[]) =>
    offeredColors(skus, records, false).map(({ displayName }) => displayName);
  expect(names([record('MOSS'), record('PINK'), record('WHITE')])).toEqual(['moss', 'white']);
  expect(names([record('MOSS', false), record('white')])).toEqual(['WHITE', 'BLACK', 'MOSS']);
  expect(names()).toEqual(['WHITE', 'BLACK', 'MOSS']);
  const many = skusOf('A', 'B', 'C', 'D', 'E', 'F', 'G');
  const hexes = offeredColors(many, [], false).map(({ hexValue }) => hexValue);
  expect(hexes[6]).toBe(hexes[0]);
  expect(offeredColors([], [record('MOSS')], false)).toEqual([]);
});

test('a demo sells every colour in every material and size, and a product only what is active', () => {
  const demo = candidateSkus(undefined, true);
  expect(new Set(demo.map(({ id }) => id)).size).toBe(72);
  expect(defaultSku(demo)).toMatchObject({ color: 'WHITE', skuMaterial: 'MOCK_SOFT', size: 'S' });
  const soldOut = { skus: skus.map((each) => ({ ...each, isActive: false })) } as Product;
  expect(candidateSkus(soldOut, false)).toEqual([]);
});
