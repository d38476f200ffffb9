import type { ProductSku } from '../data/schema';
import { chooseSku } from './choose-sku';

const skus = [
  'black M COTTON',
  'black L COTTON',
  'black L FLEECE',
  'red S DEFAULT',
  'red XL DEFAULT off',
].map((id) => {
  const [color = '', size = '', skuMaterial = '', off] = id.split(' ');
  return { id, color, size, skuMaterial, isActive: !off } as ProductSku;
});
const NONE = { color: null, size: null, material: null };

test.each([
  ['the first of all', { ...NONE, color: 'black' }, 'black M COTTON'],
  ['a size', { ...NONE, color: 'black', size: 'L' }, 'black L COTTON'],
  ['a material', { color: 'black', size: 'L', material: 'FLEECE' }, 'black L FLEECE'],
  [
    'a material that the size does not have',
    { color: 'black', size: 'M', material: 'FLEECE' },
    undefined,
  ],
  ['a colour without materials', { ...NONE, color: 'red' }, 'red S DEFAULT'],
  ['a size that is off sale', { ...NONE, color: 'red', size: 'XL' }, undefined],
  ['no colour', NONE, undefined],
])('%s', (_case, choice, expected) => {
  expect(chooseSku(skus, choice, ['S', 'M', 'L', 'XL']).sku?.id).toBe(expected);
});

test('without the catalogue, the first size is still the first of the server', () => {
  expect(chooseSku(skus, { ...NONE, color: 'black' }, []).sizes).toEqual(['M', 'L']);
});
