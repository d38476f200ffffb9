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
async function startTask(path: string, body?: unknown): Promise<{ taskId: string }> {
  const { id } = await makeOnce({
    // They do not tell what they are made of.
    subject: 'generation',
    content: [path, body],
    send: async () => ({ id: checkData(taskAnswer, await galleryPost(path, body)).taskId }),
    place: ownTasks,
    alike: ({ items }) => items,
  });
  return { taskId: id };
}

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

const outdatesTasks = () => [galleryKeys.tasks(), galleryKeys.credits()];

export function useCreateGalleryTask() {
  useReadBefore(ownTasks);
  return useWrite({
    repeatable: false,
    send: (input: GalleryTaskInput) => startTask('/gallery/tasks', input),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('create', error),
  });
}

const retryPath = (id: string) => apiPath`/gallery/tasks/${id}/retry`;

export const useRetryGalleryTask = () =>
  useWrite({
    repeatable: false,
    send: (id: string) => startTask(retryPath(id)),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('retry', error),
  });
