import type { QueryClient } from '@tanstack/react-query';
import { z } from 'zod';

import { refreshQueries } from '@/data/cache-edits';
import {
  galleryDelete,
  galleryPatch,
  galleryPost,
  galleryPut,
  galleryUpload,
  readAnswer,
} from '@/data/gallery-api';
import { useGalleryWrite } from '@/data/gallery-write';
import { getViewerId } from '@/data/session';
import { apiPath } from '@/lib/api-path';
import { executeIdempotentRequest } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';

import { categoryOrderSchema } from '../feeds/feed-queries';
import { galleryKeys } from '../keys';
import {
  type GalleryTaskInput,
  type GalleryWork,
  userAssetSchema,
  workStatusSchema,
} from '../schema';
import { getGalleryTaskRequestFailure, type TaskRequestOperation } from '../tasks/task-failures';
import { matchBatchSchema } from '../template-queries';

const logger = getLogger('GALLERY');

const taskAnswer = z.looseObject({ taskId: z.string() });

/** These cost credits. Pressed again after a lost answer, the first one counts. */
const startTask = (
  operation: TaskRequestOperation,
  subject: string,
  path: string,
  body?: unknown,
) =>
  executeIdempotentRequest(
    `gallery-task.${operation}.${getViewerId() ?? ''}.${subject}`,
    body,
    async (key) =>
      readAnswer(taskAnswer, await galleryPost(path, body, { 'Idempotency-Key': key })),
  );

export async function recoverTaskRequestFailure(
  queryClient: QueryClient,
  operation: TaskRequestOperation,
  error: unknown,
): Promise<void> {
  const { recognized, recovery, code, status } = getGalleryTaskRequestFailure(operation, error);
  if (!recognized) {
    logger.warn('Unknown gallery task request failure', { operation, code, status });
  }
  if (recovery === 'refresh-credits') {
    await refreshQueries(queryClient, [galleryKeys.credits()]);
  }
}

const outdatesTasks = () => [galleryKeys.tasks(), galleryKeys.credits()];

export const useCreateGalleryTask = () =>
  useGalleryWrite({
    send: (input: GalleryTaskInput) =>
      startTask('create', input.templateId, '/api/gallery/tasks', input),
    outdates: outdatesTasks,
    recover: (queryClient, error) => recoverTaskRequestFailure(queryClient, 'create', error),
  });

export const useRetryGalleryTask = () =>
  useGalleryWrite({
    send: (id: string) => startTask('retry', id, apiPath`/api/gallery/tasks/${id}/retry`),
    outdates: outdatesTasks,
    recover: (queryClient, error) => recoverTaskRequestFailure(queryClient, 'retry', error),
  });

type NewPost = {
  communityId: string;
  content: string;
  images?: { url: string; width: number; height: number }[];
  status: 'PUBLISHED' | 'DRAFT';
};

// Only what is needed to open it: a post that exists must not look like a failure.
const createdPostAnswer = z.looseObject({ id: z.string() });

export const useCreateGalleryPost = () =>
  useGalleryWrite({
    send: async (post: NewPost) =>
      readAnswer(createdPostAnswer, await galleryPost('/api/gallery/posts', post)),
    outdates: ({ status }) => [
      galleryKeys.drafts(),
      galleryKeys.posts(),
      galleryKeys.publications(),
      ...(status === 'PUBLISHED' ? [galleryKeys.feedAll(), galleryKeys.communityPostsAll()] : []),
    ],
  });

/** Takes the post down, back among its author's drafts. */
export const useDeleteOwnGalleryPost = (id: string) =>
  useGalleryWrite({
    send: () => galleryPatch(apiPath`/api/gallery/posts/${id}`, { status: 'DRAFT' }),
    outdates: () => [
      galleryKeys.post(id),
      galleryKeys.feedAll(),
      galleryKeys.tagFeeds(),
      galleryKeys.communityPostsAll(),
      galleryKeys.likedPostsAll(),
      galleryKeys.savedPostsAll(),
      galleryKeys.publications(),
      galleryKeys.drafts(),
      galleryKeys.users(),
    ],
  });

export const useUpdatePostDraft = (id: string) =>
  useGalleryWrite({
    send: (changes: object) => galleryPatch(apiPath`/api/gallery/drafts/${id}`, changes),
    outdates: () => [galleryKeys.drafts()],
  });

export const useDeletePostDraft = (id: string) =>
  useGalleryWrite({
    send: () => galleryDelete(apiPath`/api/gallery/drafts/${id}`),
    outdates: () => [galleryKeys.drafts()],
  });

/** The server marks messages about the work as read. */
export const useTrackGalleryWorkView = (id: string) =>
  useGalleryWrite({
    send: () => galleryPost(apiPath`/api/gallery/works/${id}/view`),
    outdates: () => [galleryKeys.inbox()],
  });

type WorkPublication = {
  workId: string;
  /** The generation that made the work. Without one, only its visibility changes. */
  taskId?: string | null;
  title: string;
  postText: string;
  tags: string[];
  communityId?: string | null;
  commentsEnabled: boolean;
};

const publicationAnswer = z.looseObject({
  // Whatever is neither live nor refused is being looked at.
  status: workStatusSchema.catch('PENDING'),
  rejectReason: z.string().nullish(),
  postId: z.string().nullish(),
});

async function publishWork({ workId, taskId, ...details }: WorkPublication) {
  const { title, tags, communityId, commentsEnabled } = details;
  const postText = details.postText.trim();
  const answer = taskId
    ? await galleryPost('/api/gallery/works/publish', {
        taskId,
        title,
        tags,
        ...(communityId && { communityId }),
        ...(postText && { postText }),
        commentsEnabled,
      })
    : await galleryPatch(apiPath`/api/gallery/works/${workId}/visibility`, {
        visibility: 'PUBLIC',
      });
  const { status, rejectReason = null, postId = null } = readAnswer(publicationAnswer, answer);
  return { workId, status, rejectReason, postId: taskId ? postId : null };
}

export const usePublishOwnGalleryWork = () =>
  useGalleryWrite({
    send: publishWork,
    apply: (queryClient, { workId, status, rejectReason }) =>
      queryClient.setQueryData<GalleryWork>(
        galleryKeys.work(workId),
        (work) => work && { ...work, status, rejectReason },
      ),
    outdates: ({ workId }) => [
      galleryKeys.work(workId),
      galleryKeys.publications(),
      galleryKeys.tasks(),
      galleryKeys.feedAll(),
      galleryKeys.tagFeeds(),
      galleryKeys.communityPostsAll(),
      galleryKeys.users(),
    ],
  });

/** What screens offer as deleting a work. */
export const useArchiveOwnGalleryWork = (id: string) =>
  useGalleryWrite({
    send: () => galleryPost(apiPath`/api/gallery/works/${id}/archive`),
    outdates: () => [
      galleryKeys.works(),
      galleryKeys.catalogs(),
      galleryKeys.posts(),
      galleryKeys.feedAll(),
      galleryKeys.communityPostsAll(),
      galleryKeys.publications(),
      galleryKeys.drafts(),
      galleryKeys.users(),
      // Or the profile shows the work again, as a finished generation.
      galleryKeys.tasks(),
    ],
  });

const outdatesAssets = () => [galleryKeys.userAssetsAll()];
const uploadedAssetAnswer = z.looseObject({ asset: userAssetSchema });

export const useUploadUserAsset = () =>
  useGalleryWrite({
    send: async ({ fileUri, name }: { fileUri: string; name?: string }) => {
      const fields = name ? { name } : undefined;
      // The post composer stays locked meanwhile.
      const answer = await galleryUpload('/api/user-assets', fileUri, fields, {
        timeoutMs: 60_000,
      });
      return readAnswer(uploadedAssetAnswer, answer);
    },
    outdates: outdatesAssets,
  });

export const useRenameUserAsset = () =>
  useGalleryWrite({
    send: ({ id, ...changes }: { id: string; name: string }) =>
      galleryPatch(apiPath`/api/user-assets/${id}`, changes),
    outdates: outdatesAssets,
  });

export const useDeleteUserAsset = () =>
  useGalleryWrite({
    send: (id: string) => galleryDelete(apiPath`/api/user-assets/${id}`),
    outdates: outdatesAssets,
  });

/** Marks a material as just used, so that it comes first. */
export const useTouchUserAsset = () =>
  useGalleryWrite({
    send: (id: string) => galleryPost(apiPath`/api/user-assets/${id}/touch`),
    outdates: outdatesAssets,
  });

const storedImageAnswer = z.looseObject({ assetId: z.string(), url: z.string() });

type TemplateImage = { templateId: string; inputId: string };

export const useUploadGalleryImage = () =>
  useGalleryWrite({
    send: async ({ fileUri, templateId, inputId }: TemplateImage & { fileUri: string }) => {
      const fields = { templateId, inputId };
      const options = { timeoutMs: 120_000 };
      return readAnswer(
        storedImageAnswer,
        await galleryUpload('/api/gallery/uploads', fileUri, fields, options),
      );
    },
  });

/** Readies a picture of the library for an input of a template. */
export const usePrepareGalleryMatch = () =>
  useGalleryWrite({
    send: async (input: TemplateImage & { assetId: string }) =>
      readAnswer(storedImageAnswer, await galleryPost('/api/gallery/match/prepare', input)),
  });

export const useMatchGalleryUpload = () =>
  useGalleryWrite({
    send: (fileUri: string) => galleryUpload('/api/gallery/match-uploads', fileUri),
  });

export const useMatchGalleryTemplates = () =>
  useGalleryWrite({
    send: async (input: { assetId: string; limit: number; excludeTemplateIds?: string[] }) =>
      readAnswer(matchBatchSchema, await galleryPost('/api/gallery/match', input)),
  });

export const useSaveMyGalleryCategoryOrder = () =>
  useGalleryWrite({
    send: async (categoryKeys: string[]) =>
      readAnswer(
        categoryOrderSchema,
        await galleryPut('/api/gallery/me/category-order', { categoryKeys }),
      ),
    apply: (queryClient, order) =>
      queryClient.setQueryData(galleryKeys.categoryOrder(getViewerId() ?? ''), order),
  });
