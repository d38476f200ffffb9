import type { ProductSku } from '@/features/product/data/schema';

import {
  type BulkPurchaseLine,
  discountFigure,
  enabledTiers,
  getBulkLines,
  priceBulkLines,
} from './bulk-selection';

const tier = (minQuantity: number, discountPercentage: number, isEnabled = true) => ({
  minQuantity,
  discountPercentage,
  isEnabled,
});
const line = (fields: Partial<BulkPurchaseLine>) =>
  ({ color: 'white', material: 'DEFAULT', size: 'M', ...fields }) as BulkPurchaseLine;

const TIERS = enabledTiers([tier(20, 0.85), tier(10, 0.9), tier(30, 0.8, false)]);

test.each([
  ['12 at ¥59', 59, 12, { amount: 637.2, saved: 70.8, subtotal: 708, next: 20 }],
  ['exactly at a tier', 59, 20, { amount: 1003, saved: 177, subtotal: 1180, next: undefined }],
  // In yuan, this would come to a cent less.
  ['half a cent goes up', 9.9, 13, { amount: 115.83, saved: 12.87, subtotal: 128.7, next: 20 }],
  ['nothing', 59, 0, { amount: 0, saved: 0, subtotal: 0, next: 10 }],
])('%s', (_case, price, quantity, { next, ...expected }) => {
  const priced = priceBulkLines([line({ price, quantity })], TIERS);
  expect(priced).toMatchObject(expected);
  expect(priced.nextTier?.minQuantity).toBe(next);
});

test('a basket at 0.95 is not a cent off', () => {
  const basket = [line({ price: 9.9, quantity: 13 })];
  expect(priceBulkLines(basket, [tier(10, 0.95)]).amount).toBe(122.27);
});

test.each([
  ['en', ['10', '15', '43', '12.5']],
  ['zh-Hans', ['9', '8.5', '5.7', '8.8']],
])('discounts are named as shops do in %s', (locale, expected) => {
  const figures = [0.9, 0.85, 0.57, 0.875].map((share) => discountFigure(tier(1, share), locale));
  expect(figures).toEqual(expected);
});

test('what was chosen of a variant that is off sale counts no more', () => {
  const skus = [
    { id: 'a', isActive: true },
    { id: 'b', isActive: false },
  ] as ProductSku[];
  const lines = getBulkLines(skus, { a: 2, b: 5 });
  expect(lines.map(({ skuId, quantity }) => [skuId, quantity])).toEqual([['a', 2]]);
});
