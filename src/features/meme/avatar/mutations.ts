import { z } from 'zod';

import { readData } from '@/data/read-data';
import { text } from '@/data/schema-parts';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { executeIdempotentRequest } from '@/lib/idempotent-request';

import type { QuizType } from '../quiz/schema';

const taskSchema = z.object({
  /** "DONE", "FAILED" or the stage that is running. */
  status: z.string(),
  resultUrl: text,
  errorCode: text,
  subtitle: text,
  /** The server's word, whatever the status is. */
  needsContinuePolling: z.boolean().catch(false),
  pollIntervalMs: z.number().nullish().catch(null),
});
export type AvatarTask = z.infer<typeof taskSchema>;

// The id comes only from the server's own answers and has to go back as it came, so it is not encoded.
export const fetchAvatarTask = (taskId: string) =>
  readData(taskSchema, apiClient.get(`/meme/mbti/avatar/${taskId}`));

const startedSchema = z.object({ taskId: z.string().min(1) });

type Wish = { photoUri: string; kind: QuizType; code: string };

// A stalled upload would otherwise never end.
const UPLOAD_LIMIT_MS = 120_000;

/** Each avatar costs a generation, so a lost answer must not lead to a second one. */
export const useCreateAvatarTask = () =>
  useWrite({
    send: (wish: Wish) =>
      executeIdempotentRequest('meme-avatar', wish, (key) => {
        const { photoUri, kind, code } = wish;
        const options = { headers: { 'Idempotency-Key': key }, timeoutMs: UPLOAD_LIMIT_MS };
        return readData(
          startedSchema,
          apiClient.upload('/meme/mbti/avatar', photoUri, 'photo', { kind, code }, options),
        );
      }),
  });

type Again = { taskId: string; code?: string };

/** Draws the same photo once more, as a task of its own. */
export const useRegenerateAvatar = () =>
  useWrite({
    send: (wish: Again) =>
      executeIdempotentRequest('meme-avatar-again', wish, (key) => {
        const { taskId, code } = wish;
        return readData(
          startedSchema,
          apiClient.post(apiPath`/meme/mbti/avatar/${taskId}/regenerate`, {
            body: { code },
            headers: { 'Idempotency-Key': key },
          }),
        );
      }),
  });
