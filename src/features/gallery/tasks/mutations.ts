import { z } from 'zod';

import { refreshQueries, useWrite } from '@/data/write';
import { apiPath } from '@/lib/api-path';
import { getLogger } from '@/lib/logger';

import { galleryPostOnce } from '../api';
import { galleryKeys } from '../keys';
import type { GalleryTaskInput } from './schema';
import { getGalleryTaskRequestFailure, type TaskRequestOperation } from './task-failures';

const logger = getLogger('GALLERY');

const taskAnswer = z.looseObject({ taskId: z.string() });

/** A generation costs credits, so a retry after a lost answer must not start a second one. */
const startTask = (path: string, body?: unknown, subject?: string) =>
  galleryPostOnce(taskAnswer, path, body, { subject });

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

export const useCreateGalleryTask = () =>
  useWrite({
    repeatable: 'change',
    send: (input: GalleryTaskInput) => startTask('/gallery/tasks', input, input.templateId),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('create', error),
  });

const retryPath = (id: string) => apiPath`/gallery/tasks/${id}/retry`;

export const useRetryGalleryTask = () =>
  useWrite({
    repeatable: 'change',
    send: (id: string) => startTask(retryPath(id)),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('retry', error),
  });
