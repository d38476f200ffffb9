import { z } from 'zod';

import { ok, readBody } from '../core/answers';
import type { Feature } from '../core/feature';
import { toYuan } from '../core/money';
import { priceLines } from './offers';
import { createShop } from './shop';

const bodySchema = z.object({
  items: z.array(z.object({ skuId: z.string(), quantity: z.number().int().min(1) })).min(1),
});

/** Prices lines for whoever asks, guests too. */
export const pricePreview: Feature = (parts) => {
  const shop = parts.shared(createShop);
  parts.api.post('/checkout/preview', async (call) => {
    const { items } = await readBody(call, bodySchema);
    const priced = priceLines(shop, call.var.viewer?.id ?? null, items);
    const off = priced.discounts.reduce((sum, { amount }) => sum + amount, 0);
    return ok({
      subtotal: toYuan(priced.subtotal),
      discounts: priced.discounts.map((one) => ({ ...one, amount: toYuan(one.amount) })),
      shipping: { amount: 0, freeReason: '包邮' },
      total: toYuan(priced.subtotal - off),
      lineItems: priced.lines.map(lineAnswer),
      warnings: priced.warnings,
      serverTime: new Date().toISOString(),
    });
  });
};

/** One line of a preview. */
export function lineAnswer(line: ReturnType<typeof priceLines>['lines'][number]) {
  const { product, sku, quantity, flashQuantity, campaign } = line;
  return {
    skuId: sku.id,
    productId: product.id,
    productName: product.title,
    quantity,
    unitPrice: toYuan(sku.price),
    subtotal: toYuan(sku.price * quantity),
    skuLabel: [product.colours.find(({ id }) => id === sku.colour)?.name, sku.size].join(' '),
    flashQuantity,
    regularQuantity: quantity - flashQuantity,
    flashCampaignId: campaign,
    flashSaleOwnerId: campaign && product.ownerId,
  };
}
