/*
 * Checks topic summaries from the server and gives the app their types. Unknown fields are kept.
 */
import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';

const featurePreviewSchema = z.looseObject({
  type: z.enum(['work', 'template']),
  id: z.string(),
  title: z.string().catch(''),
  cover: text,
});
export type GalleryFeaturePreview = z.infer<typeof featurePreviewSchema>;

/**
 * A bad title becomes empty and bad previews become an empty list, but a missing id or key fails
 * the whole summary.
 */
export const featureSummarySchema = z.looseObject({
  id: z.string(),
  key: z.string(),
  title: z.string().catch(''),
  image: text,
  imageWidth: z.number().nullish(),
  imageHeight: z.number().nullish(),
  itemCount: count,
  phase: text,
  previews: listOf(featurePreviewSchema).catch([]),
});
export type GalleryFeatureSummary = z.infer<typeof featureSummarySchema>;
