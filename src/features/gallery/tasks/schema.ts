import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';

const taskProgressSchema = z.looseObject({
  stage: text,
  queuePosition: z.number().nullish().catch(null),
  expectedTotalMs: z.number().nullish().catch(null),
  expectedRemainingMs: z.number().nullish().catch(null),
  stageIndex: z.number().nullish().catch(null),
  stageCount: z.number().nullish().catch(null),
});
export type GalleryTaskProgress = z.infer<typeof taskProgressSchema>;

export const galleryTaskSchema = z.looseObject({
  id: z.string(),
  /** "running", "succeeded" or "failed". */
  phase: z.string(),
  status: text,
  needsContinuePolling: z.boolean().catch(false),
  progress: taskProgressSchema.nullish(),
  resultUrl: text,
  workId: text,
  workStatus: text,
  errorCode: text,
  credits: z
    .looseObject({ settled: z.boolean().nullish(), charged: count, refunded: count })
    .nullish(),
  templateTitle: text,
  templateCover: text,
  createdAt: text,
  finishedAt: text,
});
export type GalleryTask = z.infer<typeof galleryTaskSchema>;
export const taskListSchema = z.looseObject({
  items: listOf(galleryTaskSchema),
  hasRunning: z.boolean().catch(false),
});
export type GalleryTaskList = z.infer<typeof taskListSchema>;

/** The body that starts a generation. */
export type GalleryTaskInput = {
  templateId: string;
  values: Record<
    string,
    string | string[] | { mode: 'image'; assetIds: string[] } | { mode: 'text'; value: string }
  >;
  aspectRatio: string;
  promptOverride?: string;
  referencedAssetIds?: string[];
  sourceWorkId?: string;
  useReference?: boolean;
};

export const creditQuoteSchema = z.looseObject({
  canAfford: z.boolean(),
  cost: z.number(),
  balance: z.number(),
});
export type GalleryCreditQuote = z.infer<typeof creditQuoteSchema>;
