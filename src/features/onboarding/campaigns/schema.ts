import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

const popupEventSchema = z.looseObject({
  eventId: z.string(),
  /** One of the known types, or one that this app never shows. */
  type: z.string(),
  sourceProductId: text.catch(null),
});
export type CreatorGrowthPopupEvent = z.infer<typeof popupEventSchema>;

export const growthStateSchema = z.looseObject({
  /** In the order in which they are to be shown. */
  pendingPopupEvents: listOf(popupEventSchema).catch([]),
  flashSale: z
    .looseObject({ quotaTotal: z.number().nullish().catch(null) })
    .nullish()
    .catch(null),
});
export type CreatorGrowthState = z.infer<typeof growthStateSchema>;
