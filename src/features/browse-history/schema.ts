import { z } from 'zod';

import { text } from '@/data/schema-parts';
import { priceSummarySchema } from '@/features/product/data/card-price';

export const browseHistoryEntrySchema = z.object({
  /** Of the entry, not of the product. */
  id: z.string(),
  productId: z.string(),
  lastViewedAt: text,
  product: z.object({
    title: z.string().catch(''),
    imageUrl: text,
    price: z.number().catch(0),
    priceSummary: priceSummarySchema,
    /** It can no longer be opened. */
    isOffline: z.boolean().catch(false),
  }),
});
export type BrowseHistoryEntry = z.infer<typeof browseHistoryEntrySchema>;
