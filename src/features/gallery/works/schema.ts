/*
 * Describes works as the server sends them, in full and as a summary. The objects are loose, so
 * fields not named here are kept. Only a bad `id` is sure to fail a whole work: title, status and
 * tags have fallbacks.
 */
import { z } from 'zod';

import { count, text } from '@/data/schema-parts';

import { templateRecipe } from '../templates/schema';

export const aiDisclosure = {
  aiDisclosure: z.unknown().optional(),
  isAiGenerated: z.boolean().nullish(),
};

/**
 * The enum itself refuses an unknown status, and each schema chooses its own fallback: `PUBLISHED`
 * for a work that is read, `PENDING` for the answer to publishing.
 */
export const workStatusSchema = z.enum(['DRAFT', 'PENDING', 'REJECTED', 'PUBLISHED', 'ARCHIVED']);

export const galleryWorkSchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  image: text,
  /** Height divided by width. */
  ratio: z.number().nullish(),
  // What others see of a work may come without it.
  status: workStatusSchema.catch('PUBLISHED'),
  rejectReason: text,
  draftPostId: text,
  sourceTaskId: text,
  templateId: text,
  templateKind: text,
  pinnedTemplate: z.looseObject(templateRecipe).nullish(),
  communityId: text,
  commentsEnabled: z.boolean().nullish(),
  tags: z.array(z.string()).catch([]),
  generationInfo: z.looseObject({ prompt: text }).nullish(),
  publishedAt: text,
  createdAt: text,
  author: z.looseObject({ id: z.string(), username: text, name: text, avatar: text }).nullish(),
  authorName: text,
  authorAvatar: text,
  ...aiDisclosure,
});
export type GalleryWork = z.infer<typeof galleryWorkSchema>;

export const galleryWorkSummarySchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  image: text,
  ratio: z.number().nullish(),
  authorName: text,
  authorAvatar: text,
  likes: count,
  postId: text,
  publishedAt: text,
});
export type GalleryWorkSummary = z.infer<typeof galleryWorkSummarySchema>;
