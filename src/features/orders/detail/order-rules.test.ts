/*
 * Checks the rules for discounts, masked phone numbers and paid orders. Orders are built through
 * orderSchema, so the rules get them in the parsed form that the app uses, with its defaults
 * filled in.
 */
import { i18n } from '@/lib/i18n/i18n';

import { orderSchema } from '../schema';
import { collectDiscountRows, maskReceiverPhone, wasPaid } from './order-rules';

beforeAll(() => i18n.loadAndActivate({ locale: 'en', messages: {} }));

const order = (fields: object) =>
  orderSchema.parse({ id: '1', status: 'CLOSED', totalAmount: 59, ...fields });

// In the third case the key discounts exists, which selects the newer form. Its text is no list
// and becomes an empty one, and the coupon of 5 beside it is not read.
test.each([
  ['none', null, []],
  ['one of nothing', { discounts: [{ label: 'Sale', amount: 0 }] }, []],
  ['no list', { discounts: 'all', couponDiscount: 5 }, []],
  ['the older form', { bulkDiscount: 0, couponDiscount: 5, couponName: 'Spring' }, [5]],
])('discounts: %s', (_case, discountSnapshot, amounts) => {
  const rows = collectDiscountRows(order({ discountSnapshot }).discountSnapshot);
  expect(rows.map(({ amount }) => amount)).toEqual(amounts);
});

test.each([
  ['13800138000', '138****8000'],
  ['12345', '1***5'],
  ['12', '****'],
  ['', ''],
])('the number %s is shown as %s', (phone, masked) => {
  expect(maskReceiverPhone(phone)).toBe(masked);
});

test('a closed order was paid only if money came', () => {
  expect(wasPaid(order({}))).toBe(false);
  expect(wasPaid(order({ payments: [{ id: 'a', paidAt: null }] }))).toBe(false);
  expect(wasPaid(order({ payments: [{ id: 'a', paidAt: '2026-01-01T00:00:00Z' }] }))).toBe(true);
});
