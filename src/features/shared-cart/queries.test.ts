import { isShareItemValid, type ShareItem } from './queries';

const ITEM: ShareItem = {
  skuId: 's',
  quantity: 1,
  product: { id: 'p', title: 'Tee', coverImage: null },
  sku: { color: 'BLACK', size: 'M', material: 'DEFAULT', price: 99, isAvailable: true },
  invalidReason: null,
};

test.each([
  ['all is there', {}, true],
  ['there is a reason against it', { invalidReason: 'sku_offline' }, false],
  ['the reason is missing', { invalidReason: undefined }, false],
  ['the product is gone', { product: null }, false],
  ['the SKU is gone', { sku: null }, false],
  ['the SKU is sold out', { sku: { ...ITEM.sku!, isAvailable: false } }, false],
])('whether an item can be bought when %s', (_case, change, expected) => {
  expect(isShareItemValid({ ...ITEM, ...change })).toBe(expected);
});
