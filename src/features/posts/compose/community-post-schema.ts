import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

export const LONGEST_POST = 5000;

/** Its messages are in the language of the moment. */
export const createCommunityPostSchema = () =>
  z.object({
    communityId: z.string().min(1, i18n._('b-nW1d' /* Choose a community first */)),
    content: z
      .string()
      .trim()
      .min(1, i18n._('Vw92z4' /* Write something before you publish */))
      .refine(isUpTo(LONGEST_POST), i18n._('mrIPuZ' /* Up to 5,000 characters */)),
  });
export type CommunityPostValues = z.input<ReturnType<typeof createCommunityPostSchema>>;
