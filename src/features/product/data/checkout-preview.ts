import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';

/** What the server would charge for some lines, in yuan, as far as product pages read it. */
export const checkoutPreviewSchema = z.looseObject({
  discounts: listOf(
    z.looseObject({
      type: z.string(),
      amount: z.number(),
      flashSaleOwnerId: text,
      flashCampaignId: text,
      endsAt: text,
      stockLeft: z.number().nullish(),
    }),
  ),
  lineItems: listOf(
    z.looseObject({
      skuId: z.string(),
      productId: z.string(),
      unitPrice: z.number(),
      /** So many of the pieces have the price of the flash sale, and so many the usual one. */
      flashQuantity: count,
      regularQuantity: count,
      /** Null outside a flash sale. */
      flashCampaignId: text,
      flashSaleOwnerId: text,
    }),
  ),
  serverTime: text,
});
export type CheckoutPreview = z.infer<typeof checkoutPreviewSchema>;

/** With the phone's clock at the moment that the answer came. */
export type ObservedPreview = CheckoutPreview & { serverTimeObservedAtMs: number };
