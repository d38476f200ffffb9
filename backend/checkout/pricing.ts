import { createHash } from 'node:crypto';

import type { CheckoutPreview, CheckoutPreviewInput } from '../../src/features/checkout/schema';
import { pictureOf } from '../cart/carts';
import { toYuan } from '../core/money';
import { bilingual } from '../core/wording';
import { priceLines } from '../product/discounts';
import type { Shop } from '../product/shop';
import { chooseCoupon, type Coupon, valueOf } from './coupons';

const COUPON = bilingual('用券立减', 'Coupon', '優惠券折抵');
const FREE_FROM = bilingual('满 59 元包邮', 'Free for orders of ¥59 or more');
export const FREE_SHIPPING_FROM = 59_00;
export const SHIPPING = 8_00;
const FAR_SHIPPING = 18_00;
const FAR_AWAY = '新疆维吾尔自治区';

type Buyer = { id: string | null; province: string | null };

/** What a purchase costs, in fen: the discounts of the shop, then one coupon, then the delivery. */
export function priceCheckout(
  shop: Shop,
  coupons: Coupon[],
  input: CheckoutPreviewInput,
  buyer: Buyer,
) {
  const { lines, subtotal, discounts, warnings } = priceLines(shop, buyer.id, input.items);
  const goods = subtotal - discounts.reduce((sum, { amount }) => sum + amount, 0);
  const isWholesale = discounts.some(({ type }) => type === 'creator_wholesale');
  const order = { amount: goods, isWholesale };
  const { coupon, warning } = chooseCoupon(coupons, input, buyer.id, order);
  const off = coupon ? valueOf(coupon, goods) : 0;
  const fullShipping = buyer.province === FAR_AWAY ? FAR_SHIPPING : SHIPPING;
  const shipping = subtotal >= FREE_SHIPPING_FROM ? 0 : fullShipping;
  const total = goods - off + shipping;
  return {
    lines,
    subtotal,
    discounts: coupon ? [...discounts, { type: 'coupon', label: COUPON, amount: off }] : discounts,
    coupon: coupon && { ...coupon, amount: off },
    shipping,
    total,
    warnings: warning ? [...warnings, warning] : warnings,
    fingerprint: hash([
      input.items.map(({ skuId, quantity }) => [skuId, quantity]),
      [input.addressId, coupon?.id],
      [subtotal, ...discounts.map(({ type, amount }) => [type, amount]), off, shipping, total],
    ]),
  };
}
export type Priced = ReturnType<typeof priceCheckout>;

/** What an order keeps of a purchase. */
export const goodsOf = ({ lines, subtotal, shipping, discounts, total }: Priced) => ({
  creatorIds: lines.map(({ product }) => product.ownerId),
  total,
  original: subtotal,
  shipping,
  discounts: discounts.map(({ type, label, amount }) => ({ type, label, amount })),
  items: lines.map(({ product, sku, quantity }) => ({
    skuId: sku.id,
    productId: product.id,
    productName: product.title,
    productImage: pictureOf({ product, sku }) ?? '',
    price: sku.price,
    quantity,
    category: product.categoryKey,
    skuSpecsJson: { color: sku.colour, size: sku.size, material: sku.material },
  })),
});

const hash = (state: unknown) =>
  createHash('sha256').update(JSON.stringify(state)).digest('base64url');

export function previewOf(priced: Priced): CheckoutPreview {
  const { discounts, coupon, shipping } = priced;
  return {
    subtotal: toYuan(priced.subtotal),
    discounts: discounts.map((discount) => ({ ...discount, amount: toYuan(discount.amount) })),
    shipping: { amount: toYuan(shipping), freeReason: shipping === 0 ? FREE_FROM : '' },
    total: toYuan(priced.total),
    appliedCoupon: coupon
      ? {
          couponId: coupon.id,
          userCouponId: coupon.ownerId ? coupon.id : null,
          couponCode: coupon.code ?? null,
          name: coupon.name,
          amount: toYuan(coupon.amount),
          source: coupon.code ? 'code' : coupon.ownerId ? 'user_coupon' : 'auto',
          stackWithBulk: true,
        }
      : null,
    applicable: { auto: null, candidates: [] },
    lineItems: priced.lines.map(lineAnswer),
    warnings: priced.warnings,
    pricingFingerprint: priced.fingerprint,
    serverTime: new Date().toISOString(),
  };
}

function lineAnswer({ product, sku, quantity, flashQuantity, campaign }: Priced['lines'][number]) {
  const colour = product.colours.find(({ id }) => id === sku.colour);
  return {
    skuId: sku.id,
    productId: product.id,
    productName: product.title,
    quantity,
    unitPrice: toYuan(sku.price),
    subtotal: toYuan(sku.price * quantity),
    skuLabel: [colour?.name, sku.size].join(' '),
    flashQuantity,
    // Outside a sale there is nothing to tell apart.
    regularQuantity: campaign ? quantity - flashQuantity : 0,
    flashCampaignId: campaign,
    flashSaleOwnerId: campaign && product.ownerId,
  };
}
