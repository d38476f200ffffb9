/*
 * Checks categories, communities and features as the server sends them, and derives their types
 * from the same schemas. Fields that the schemas do not name pass through `looseObject`. Fields
 * with `catch` fall back to a default, while a missing `id` or `key` fails the check.
 */
import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

import { topicTemplateSchema } from '../templates/schema';
import { galleryWorkSummarySchema } from '../works/schema';

export const galleryCategorySchema = z.looseObject({
  key: z.string(),
  name: z.string(),
  sortOrder: z.number().catch(0),
});
export type GalleryCategory = z.infer<typeof galleryCategorySchema>;

/**
 * Without a usable `postingEnabled`, a community counts as open for posts. If `works` fails its
 * check, the community has none, and the catalog still loads.
 */
const galleryCommunitySchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  subtitle: text,
  tags: z.array(z.string()).catch([]),
  coverUrl: text,
  accent: text,
  postingEnabled: z.boolean().catch(true),
  works: listOf(z.looseObject({ id: z.string(), image: text })).catch([]),
});
export type GalleryCommunity = z.infer<typeof galleryCommunitySchema>;
export const galleryCatalogSchema = z.looseObject({ communities: listOf(galleryCommunitySchema) });
/** @later */
export type GalleryCatalog = z.infer<typeof galleryCatalogSchema>;

/**
 * `type` decides which field must be there: "work" needs `work`, "template" needs `template`. A
 * third value fits neither branch and fails.
 */
export const featureItemSchema = z.discriminatedUnion('type', [
  z.looseObject({ type: z.literal('work'), work: galleryWorkSummarySchema }),
  z.looseObject({ type: z.literal('template'), template: topicTemplateSchema }),
]);
export type GalleryFeatureItem = z.infer<typeof featureItemSchema>;

export const galleryFeatureSchema = z.looseObject({
  id: z.string(),
  key: z.string(),
  title: z.string().catch(''),
  subtitle: text,
  image: text,
  tag: text,
  items: listOf(featureItemSchema),
});
export type GalleryFeature = z.infer<typeof galleryFeatureSchema>;
