import { z } from 'zod';

import { makeOnce, useReadBefore } from '@/data/make-once';
import { checkData } from '@/data/read-data';
import { refreshQueries, useWrite } from '@/data/write';
import { apiPath } from '@/lib/api-path';
import { getLogger } from '@/lib/logger';

import { galleryPost } from '../api';
import { galleryKeys } from '../keys';
import { ownTasks } from './queries';
import type { GalleryTaskInput } from './schema';
import { getGalleryTaskRequestFailure, type TaskRequestOperation } from './task-failures';

const logger = getLogger('GALLERY');

const taskAnswer = z.looseObject({ taskId: z.string() });

/** A generation costs credits, so a retry after a lost answer must not start a second one. */
const startTask = (path: string, body?: unknown) =>
  makeOnce({
    subject: 'generation',
    content: [path, body],
    send: async () => checkData(taskAnswer, await galleryPost(path, body)),
    place: ownTasks,
    alike: ({ items }) => items,
    answerWith: ([task]) => task && { taskId: task.id },
  });

/** Their list does not tell what they were made of, so one begins after the other. */
const taskWrite = {
  subject: () => 'generations',
  repeatable: false as const,
  outdates: () => [galleryKeys.tasks(), galleryKeys.credits()],
};

export async function recoverTaskRequestFailure(
  operation: TaskRequestOperation,
  error: unknown,
): Promise<void> {
  const { recognized, recovery, code, status } = getGalleryTaskRequestFailure(operation, error);
  if (!recognized) {
    logger.warn('Unknown gallery task request failure', { operation, code, status });
  }
  if (recovery === 'refresh-credits') {
    await refreshQueries([galleryKeys.credits()]);
  }
}

export function useCreateGalleryTask() {
  useReadBefore(ownTasks);
  return useWrite({
    ...taskWrite,
    send: (input: GalleryTaskInput) => startTask('/gallery/tasks', input),
    onError: (error) => recoverTaskRequestFailure('create', error),
  });
}

const retryPath = (id: string) => apiPath`/gallery/tasks/${id}/retry`;

export const useRetryGalleryTask = () =>
  useWrite({
    ...taskWrite,
    send: (id: string) => startTask(retryPath(id)),
    onError: (error) => recoverTaskRequestFailure('retry', error),
  });
