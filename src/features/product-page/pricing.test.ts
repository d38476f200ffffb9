import {
  deriveFlashPresentation,
  deriveProductDetailPricing,
  deriveProductPromo,
  getApplicableDiscount,
} from './pricing';
import type { ObservedPreview } from './promo-preview';

const discounts = (...amounts: number[]) => ({
  discounts: amounts.map((amount) => ({ type: 'coupon', amount })),
});

test.each([
  ['without a preview the price stands', undefined, 99, 99, false],
  ['no discount', discounts(), 99, 99, false],
  ['whole cents', discounts(5.5), 19.9, 14.4, true],
  ['never below nothing, and nothing is added', discounts(20, -5), 15, 0, true],
])('promo price: %s', (_case, preview, price, discountedPrice, hasDiscount) => {
  const expected = { hasDiscount, discountedPrice, originalPrice: price };
  expect(deriveProductPromo(preview, price)).toEqual(expected);
});

test('the highest tier that a quantity reaches counts', () => {
  const tier = (minQuantity: number, discountPercentage: number, isEnabled = true) => ({
    minQuantity,
    discountPercentage,
    isEnabled,
  });
  const tiers = [tier(3, 0.95), tier(10, 0.9), tier(12, 0.5, false)];
  expect([2, 5, 20].map((count) => getApplicableDiscount(count, tiers))).toEqual([1, 0.95, 0.9]);
});

const NOW = Date.parse('2026-05-01T10:00:00Z');
const SECOND = 1000;
const product = { id: 'tee', userId: 'aju', isFlashEligible: true };
const sale = { flashSaleOwnerId: 'aju', flashCampaignId: 'may' };
const at = (time: number) => new Date(time).toISOString();

type Changes = {
  line?: object;
  discount?: object;
  serverTime?: string;
};
/** One piece at ¥99, ¥30 off for another minute. */
const previewWith = ({ line, discount, serverTime = at(NOW) }: Changes = {}) =>
  ({
    discounts: [
      {
        type: 'flash',
        amount: 30,
        endsAt: at(NOW + 60 * SECOND),
        stockLeft: 2,
        ...sale,
        ...discount,
      },
    ],
    lineItems: [
      {
        skuId: 's',
        productId: 'tee',
        unitPrice: 99,
        flashQuantity: 1,
        regularQuantity: 0,
        ...sale,
        ...line,
      },
    ],
    serverTime,
    serverTimeObservedAtMs: NOW,
  }) as ObservedPreview;

beforeEach(() => void jest.useFakeTimers({ now: NOW }));
afterEach(() => void jest.useRealTimers());

test('a running sale tells its price, its end and what is left', () => {
  expect(deriveFlashPresentation(product, previewWith(), 'retail')).toEqual({
    kind: 'active',
    originalUnitPrice: 99,
    flashUnitPrice: 69,
    flashQuantity: 1,
    regularQuantity: 0,
    ownerQuotaRemaining: 2,
    expiresAt: at(NOW + 60 * SECOND),
    endsAtMs: NOW + 60 * SECOND,
    clockOffsetMs: 0,
  });
});

test.each<[string, Changes, string]>([
  ['more off than it costs', { discount: { amount: 120 } }, 'active'],
  ['the last piece is this one', { discount: { stockLeft: 0 } }, 'active'],
  [
    'none left',
    { discount: { stockLeft: 0, amount: 0 }, line: { flashQuantity: 0 } },
    'quota-exhausted',
  ],
  // The phone is a minute slow.
  ['over by the server’s clock', { serverTime: at(NOW + 61 * SECOND) }, 'expired'],
  ['over by the phone’s clock only', { serverTime: at(NOW - 3600 * SECOND) }, 'active'],
  ['another one’s sale', { line: { flashSaleOwnerId: 'mika' } }, 'hidden'],
  ['the line is in no sale', { line: { flashCampaignId: null } }, 'hidden'],
  ['the discount is of another sale', { discount: { flashCampaignId: 'june' } }, 'hidden'],
  ['no end', { discount: { endsAt: null } }, 'hidden'],
  ['less than nothing left', { discount: { stockLeft: -1 } }, 'hidden'],
  ['none left for this piece', { line: { flashQuantity: 0 } }, 'hidden'],
  ['nothing off', { discount: { amount: 0 } }, 'hidden'],
])('flash sale: %s', (_case, changes, kind) => {
  expect(deriveFlashPresentation(product, previewWith(changes), 'retail').kind).toBe(kind);
});

test.each([
  ['creators have a price of their own', 'creator-wholesale', product],
  ['it never takes part', 'retail', { ...product, isFlashEligible: false }],
] as const)('no flash sale: %s', (_case, mode, which) => {
  expect(deriveFlashPresentation(which, previewWith(), mode).kind).toBe('hidden');
});

test('a hint stands while the first answer is on its way, and not after it failed', () => {
  const kindWhile = (previewLoading: boolean) =>
    deriveProductDetailPricing({
      product,
      preview: undefined,
      previewLoading,
      originalPrice: 99,
      purchaseMode: 'retail',
    }).flashPresentation.kind;
  expect([kindWhile(true), kindWhile(false)]).toEqual(['eligibility-hint', 'hidden']);
});
