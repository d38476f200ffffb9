import { createShop } from '../product/shop';
import type { Coupon } from './coupons';
import { previewOf, priceCheckout } from './pricing';

const shop = createShop();
const sku = { id: 'tee', colour: '', size: '', material: 'DEFAULT', price: 99_00, isActive: true };
shop.add({
  title: 'Tee',
  ownerId: 'aju',
  price: 99_00,
  skus: [sku, { ...sku, id: 'pin', price: 12_50 }],
  flashSale: { id: 'may', percentOff: 20, stockLeft: 2, endsAt: Date.now() + 60_000 },
});
const coupons: Coupon[] = [
  { id: 'ink', name: 'Ink', off: { percent: 10 }, code: 'INK' },
  { id: 'all', name: 'For all', off: { amount: 5_00 }, from: 250_00 },
  { id: 'old', name: 'Old', off: { percent: 50 }, code: 'OLD', expired: true },
];
const price = (skuId: string, quantity: number, couponCode?: string, province = '浙江省') =>
  priceCheckout(
    shop,
    coupons,
    { items: [{ skuId, quantity }], couponCode },
    { id: 'mika', province },
  );

test('sale, coupon and delivery are taken off one after the other, to the fen', () => {
  const { subtotal, discounts, shipping, total } = previewOf(price('tee', 3, 'ink'));
  expect(subtotal).toBe(297);
  expect(discounts.map(({ amount }) => amount)).toEqual([40, 25.7]);
  expect([shipping.amount, total]).toEqual([0, 231.3]);
});

test('another price has another name, and the same one keeps it', () => {
  const near = price('pin', 1);
  expect(price('pin', 1).fingerprint).toBe(near.fingerprint);
  const others = [price('pin', 2), price('pin', 1, 'ink'), price('pin', 1, '', '新疆维吾尔自治区')];
  for (const other of others) expect(other.fingerprint).not.toBe(near.fingerprint);
});

test.each([
  ['OLD', 'COUPON_EXPIRED'],
  ['nothing', 'COUPON_NOT_FOUND'],
])('the code %s only warns, and the coupon for everybody stays', (code, warning) => {
  const { total, warnings } = price('tee', 3, code);
  expect(warnings.map((one) => one.code)).toEqual([warning]);
  expect(total).toBe(252_00);
});
