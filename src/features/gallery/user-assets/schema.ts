import { z } from 'zod';

import { text } from '@/data/schema-parts';

export const userAssetSchema = z.looseObject({
  /** The entry in the person's library. */
  id: z.string(),
  /** The stored picture, which templates and tasks refer to. */
  assetId: z.string(),
  name: text,
  url: z.string(),
  width: z.number().nullish(),
  height: z.number().nullish(),
  contentType: text,
  createdAt: text,
});
export type UserAsset = z.infer<typeof userAssetSchema>;
