import { z } from 'zod';

import type { GalleryPostComment } from '@/features/gallery/posts/schema';
import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

export const LONGEST_COMMENT = 500;

/** Its messages are in the language of the moment. */
export const createPostCommentSchema = () =>
  z.object({
    content: z
      .string()
      .trim()
      .min(1, i18n._('lDf1Y-' /* Write something first */))
      .refine(isUpTo(LONGEST_COMMENT), i18n._('wMKz02' /* Up to 500 characters */)),
  });

/**
 * Where an answer goes. Each stands under a root comment; one to another answer names its author as
 * well, so that threads have two levels.
 */
export function replyAddress(target: GalleryPostComment | null) {
  if (!target) return {};
  const { id, parentId, author } = target;
  return parentId ? { parentId, replyToUserId: author.id } : { parentId: id };
}
