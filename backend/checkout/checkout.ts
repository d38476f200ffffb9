import { z } from 'zod';

import type { CheckoutPreviewInput } from '../../src/features/checkout/schema';
import { createAddressBooks } from '../address/address-book';
import { createCarts } from '../cart/carts';
import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toFen } from '../core/money';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createOrderStore, sentTo } from '../orders/store';
import { takeFlashPieces } from '../product/discounts';
import { createShop } from '../product/shop';
import { type Coupon, createCoupons } from './coupons';
import { goodsOf, previewOf, priceCheckout, type Priced } from './pricing';

const previewSchema = z.object({
  items: z.array(z.object({ skuId: z.string(), quantity: z.int().min(1).max(9999) })).min(1),
  addressId: z.string().optional(),
  couponCode: z.string().optional(),
  userCouponId: z.string().optional(),
  noCoupon: z.literal(true).optional(),
});
const orderSchema = previewSchema.extend({
  addressId: z.string().min(1),
  pricingFingerprint: z.string(),
  source: z.string().optional(),
});

const PRICE_CHANGED = bilingual('价格有变化，请确认后再下单', 'The price has changed');
const COUPON_GONE = bilingual('这张优惠券已经不能用了', 'This coupon is no longer valid');

type CheckoutState = {
  coupons?: Coupon[];
  /** New prices in yuan, by SKU. */
  prices?: Record<string, number>;
};

export const checkout: Feature<CheckoutState> = (toolkit) => {
  const { api, once } = toolkit;
  const shop = toolkit.shared(createShop);
  const coupons = toolkit.shared(createCoupons);
  const orders = toolkit.shared(createOrderStore);
  const carts = toolkit.shared(createCarts);
  const books = toolkit.shared(createAddressBooks);

  function price(input: CheckoutPreviewInput, buyerId: string | null) {
    // What unpaid orders held is free again.
    orders.closeOverdue();
    const book = buyerId ? books.bookOf(buyerId) : [];
    const address = book.find(({ id }) => id === input.addressId);
    if (input.addressId && !address) {
      throw new Refusal(buyerId ? 'INVALID_PARAMS' : 'UNAUTHORIZED');
    }
    const buyer = { id: buyerId, province: address?.province ?? null };
    return { address, priced: priceCheckout(shop, coupons, input, buyer) };
  }

  api.post('/checkout/preview', async (call) => {
    const input = await readBody(call, previewSchema);
    return ok(previewOf(price(input, call.var.viewer?.id ?? null).priced));
  });

  api.post('/orders', async (call) => {
    const { id: buyerId } = signedIn(call);
    const input = await readBody(call, orderSchema);
    // All checks are inside: an order that exists is not refused because it took the coupon.
    return once(call, () => {
      const { address, priced } = price(input, buyerId);
      checkOrder(priced, input.pricingFingerprint);
      const order = orders.add({
        buyerId,
        ...goodsOf(priced),
        ...sentTo(address!),
        giveBack: take(priced, coupons),
      });
      if (input.source === 'cart') {
        const bought = new Set(input.items.map(({ skuId }) => skuId));
        carts.remove(buyerId, ({ skuId }) => bought.has(skuId));
      }
      return ok({ orderId: order.id, nextAction: order.total === 0 ? 'ORDER_CONFIRMED' : 'PAY' });
    });
  });

  return {
    seed({ coupons: newCoupons, prices = {} }) {
      if (newCoupons) coupons.splice(0, coupons.length, ...newCoupons);
      for (const [skuId, yuan] of Object.entries(prices)) {
        shop.findSku(skuId).sku.price = toFen(yuan);
      }
    },
  };
};

const BLOCKING = ['PRODUCT_DELISTED', 'CREATOR_WHOLESALE_MIN_QTY'];

function checkOrder({ warnings, fingerprint }: Priced, knownFingerprint: string): void {
  const refuse = (code: string, message: string) => new Refusal(code, { status: 400, message });
  const blocking = warnings.find(({ code }) => BLOCKING.includes(code));
  if (blocking) throw refuse(blocking.code, blocking.message);
  if (fingerprint === knownFingerprint) return;
  const isCoupon = warnings.some(({ code }) => code.startsWith('COUPON_'));
  throw isCoupon
    ? refuse('COUPON_INVALID', COUPON_GONE)
    : refuse('ORDER_PRICING_CHANGED', PRICE_CHANGED);
}

/** Takes the coupon and the pieces of sales. What it gives back undoes that. */
function take({ lines, coupon }: Priced, coupons: Coupon[]): () => void {
  const takeBack = takeFlashPieces(lines);
  const own = coupons.find(({ id, ownerId }) => ownerId && id === coupon?.id);
  if (own) own.used = true;
  return () => {
    takeBack();
    if (own) own.used = false;
  };
}
