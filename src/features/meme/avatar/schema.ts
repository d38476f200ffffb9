import { z } from 'zod';

import { text } from '@/data/schema-parts';

export const avatarTaskSchema = z.object({
  /** "DONE", "FAILED" or the stage that is running. */
  status: z.string(),
  resultUrl: text,
  errorCode: text,
  subtitle: text,
  /** The server's word, whatever the status is. */
  needsContinuePolling: z.boolean().catch(false),
  pollIntervalMs: z.number().nullish().catch(null),
});
export type AvatarTask = z.infer<typeof avatarTaskSchema>;

export const startedAvatarSchema = z.object({ taskId: z.string().min(1) });
