import type { CheckoutPreview } from '@/features/checkout/schema';
import type {
  CreatorGrowthPopupEvent,
  CreatorGrowthState,
} from '@/features/onboarding/campaigns/schema';
import type { FlashSalePresentation } from '@/features/product-page/pricing';
import { i18n } from '@/lib/i18n/i18n';

const DAY_MS = 86_400_000;
const CAMPAIGN = 'debug-first-creation';
const time = (ms: number) => new Date(ms).toISOString();
const loadedAt = Date.now();

export const SAMPLE_STATE: CreatorGrowthState = {
  hasEverCreatedPod: true,
  taskCompleted: true,
  verified: false,
  creatorUpgradeEligible: true,
  serverTime: time(loadedAt),
  flashSale: {
    campaignId: CAMPAIGN,
    canParticipate: true,
    participationStatus: 'ACTIVE',
    quotaTotal: 3,
    quotaRemaining: 2,
    windowDurationSeconds: (3 * DAY_MS) / 1000,
    personalStartsAt: time(loadedAt),
    personalEndsAt: time(loadedAt + 3 * DAY_MS),
  },
  pendingPopupEvents: [],
};

export const sampleEvent = (type: string): CreatorGrowthPopupEvent => ({
  eventId: `debug-${type}`,
  type,
  createdAt: time(Date.now()),
  expiresAt: time(Date.now() + 3 * DAY_MS),
  campaignId: CAMPAIGN,
  sourceProductId: 'debug-product',
  sourceOrderId: 'debug-order',
});

export function samplePresentations(scenario: string): FlashSalePresentation[] {
  const now = Date.now();
  if (scenario === 'flash-eligibility') return [{ kind: 'eligibility-hint' }];
  if (scenario === 'flash-ended') {
    return [{ kind: 'quota-exhausted' }, { kind: 'expired', expiresAt: time(now - 1000) }];
  }
  const isMixed = scenario === 'flash-mixed';
  return [
    {
      kind: 'active',
      originalUnitPrice: 99,
      flashUnitPrice: 69,
      flashQuantity: isMixed ? 2 : 3,
      regularQuantity: isMixed ? 2 : 0,
      ownerQuotaRemaining: 2,
      expiresAt: time(now + DAY_MS),
      endsAtMs: now + DAY_MS,
      clockOffsetMs: 0,
    },
  ];
}

/** Too few pieces for the price of creators, or a flash sale together with a coupon. */
export function sampleCheckout(isWholesale: boolean): CheckoutPreview {
  const now = Date.now();
  const campaign = isWholesale ? null : 'debug-campaign';
  const owner = isWholesale ? null : 'debug-owner';
  const coupon = i18n._('a9BRLj' /* Welcome coupon */);
  const line = {
    skuId: 'debug-sku',
    productId: 'debug-product',
    productName: i18n._('me6Kpr' /* Sample T-shirt */),
    skuLabel: i18n._('-XkvB_' /* Black / M */),
    flashCampaignId: campaign,
    flashSaleOwnerId: owner,
  };
  const shared = {
    serverTime: time(now),
    shipping: { amount: 0, freeReason: i18n._('hcA9eF' /* Free shipping */) },
    pricingFingerprint: 'debug-fingerprint',
  };
  if (isWholesale) {
    const message = i18n._('yidxvk' /* The creator price starts at 10 pieces … */);
    return {
      ...shared,
      lineItems: [
        {
          ...line,
          quantity: 6,
          unitPrice: 69,
          subtotal: 414,
          flashQuantity: 0,
          regularQuantity: 6,
        },
      ],
      subtotal: 414,
      discounts: [],
      total: 414,
      appliedCoupon: null,
      warnings: [{ code: 'CREATOR_WHOLESALE_MIN_QTY', message }],
    };
  }
  return {
    ...shared,
    lineItems: [
      { ...line, quantity: 4, unitPrice: 99, subtotal: 396, flashQuantity: 3, regularQuantity: 1 },
    ],
    subtotal: 396,
    discounts: [
      {
        type: 'flash',
        label: i18n._('sv9lsq' /* Flash sale discount */),
        amount: 90,
        flashSaleOwnerId: owner,
        flashCampaignId: campaign,
        endsAt: time(now + DAY_MS),
        stockLeft: 0,
      },
      { type: 'coupon', label: coupon, amount: 20 },
    ],
    total: 286,
    appliedCoupon: {
      couponId: 'coupon',
      userCouponId: 'debug-coupon',
      name: coupon,
      amount: 20,
      source: 'auto',
      stackWithBulk: false,
    },
    warnings: [],
  };
}
