import { ApiError } from '@/lib/api-errors';

import { getCommerceRecoveryAction } from '@/data/recovery-action';
import {
  buildCheckoutPreviewInput,
  type CheckoutPreview,
  type CouponSelection,
  getCheckoutContextKey,
  getCheckoutSubmissionInput,
} from './schema';

const line = (skuId: string, quantity = 1) => ({ skuId, quantity });
const purchase = (fields: object = {}) =>
  buildCheckoutPreviewInput({
    items: [line('a', 2), line('b')],
    addressId: 'home',
    couponSelection: { kind: 'auto' },
    ...fields,
  });
const priced = (input = purchase(), pricingFingerprint = 'price-1') => ({
  preview: { pricingFingerprint } as CheckoutPreview,
  input,
  contextKey: getCheckoutContextKey(input),
});

test.each<[CouponSelection, object]>([
  [{ kind: 'auto' }, {}],
  [{ kind: 'none' }, { noCoupon: true }],
  [{ kind: 'code', couponCode: 'INK' }, { couponCode: 'INK' }],
  [{ kind: 'instance', userCouponId: 'mine' }, { userCouponId: 'mine' }],
])('the choice %j of a coupon asks the server for %j', (couponSelection, field) => {
  const { items, addressId, ...coupon } = purchase({ couponSelection });
  expect([items.length, addressId, coupon]).toEqual([2, 'home', field]);
});

test('an order has the price of exactly what is ordered, or is not sent', () => {
  const submit = (current = purchase(), resolvedPreview = priced(), isPreviewFetching = false) =>
    getCheckoutSubmissionInput({
      currentPreviewInput: current,
      resolvedPreview,
      isPreviewFetching,
      source: 'cart',
    });
  expect(submit()).toEqual({ ...purchase(), pricingFingerprint: 'price-1', source: 'cart' });
  const refused = [
    submit(purchase({ addressId: 'office' })),
    submit(purchase({ items: [line('a', 3), line('b')] })),
    submit(purchase({ items: [line('b'), line('a', 2)] })),
    submit(purchase({ couponSelection: { kind: 'none' } })),
    submit(purchase({ addressId: null }), priced(purchase({ addressId: null }))),
    submit(purchase(), priced(purchase(), '')),
    submit(purchase(), priced(), true),
  ];
  expect(refused.filter(Boolean)).toEqual([]);
});

const refusal = (error: unknown, status = 400) =>
  new ApiError(status, JSON.stringify({ success: false, error }));

test.each([
  [refusal({ code: ' COUPON_INVALID ', message: ' Gone ' }), 'refresh-coupons', 'Gone'],
  [new ApiError(409, '{"error":"Late","code":"ORDER_EXPIRED"}'), 'refresh-order', 'Late'],
  [refusal({ code: 'order_expired', message: ' ' }), 'unknown', null],
  [refusal({ code: 'toString' }), 'unknown', null],
  [new ApiError(401, '<html>'), 'unknown', null],
  [new Error('offline'), 'unknown', null],
  [null, 'unknown', null],
])('%s asks for "%s"', (error, kind, message) => {
  expect(getCommerceRecoveryAction(error)).toMatchObject({ kind, message });
});
