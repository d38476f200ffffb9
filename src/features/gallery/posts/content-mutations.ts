import { z } from 'zod';

import { change } from '@/data/edits';
import { checkData } from '@/data/read-data';
import {
  galleryDelete,
  galleryPatch,
  galleryPost,
  galleryPostOnce,
  galleryPut,
  galleryUpload,
} from '../gallery-api';
import { getViewerId } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { isApiErrorCode } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { mayHaveActed } from '@/lib/idempotent-request';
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
import { fetchGalleryPost, fetchGalleryWork } from './post-queries';

const logger = getLogger('GALLERY');

const taskAnswer = z.looseObject({ taskId: z.string() });

/** These cost credits. Pressed again after a lost answer, the first one counts. */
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
    send: (input: GalleryTaskInput) => startTask('/api/gallery/tasks', input, input.templateId),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('create', error),
  });

export const useRetryGalleryTask = () =>
  useWrite({
    send: (id: string) => startTask(apiPath`/api/gallery/tasks/${id}/retry`),
    outdates: outdatesTasks,
    onError: (error) => recoverTaskRequestFailure('retry', error),
  });

type NewPost = {
  communityId: string;
  content: string;
  images?: { url: string; width: number; height: number }[];
  status: 'PUBLISHED' | 'DRAFT';
};

type PostCreation = NewPost & {
  /** What the post is made of on this phone. Uploaded once more, its pictures have new addresses. */
  madeOf?: unknown;
};

// Only what is needed to open it: a post that exists must not look like a failure.
const createdPostAnswer = z.looseObject({ id: z.string() });

export const useCreateGalleryPost = () =>
  useWrite({
    send: ({ madeOf, ...post }: PostCreation) =>
      galleryPostOnce(createdPostAnswer, '/api/gallery/posts', post, {
        identity: madeOf ?? post,
        maxAgeMs: 600_000,
      }),
    outdates: ({ status }) => [
      galleryKeys.drafts(),
      galleryKeys.posts(),
      galleryKeys.publications(),
      ...(status === 'PUBLISHED' ? [galleryKeys.feedAll(), galleryKeys.communityPostsAll()] : []),
    ],
  });

/** After a lost answer, `isDone` looks whether the server has acted all the same. */
async function sendAndMakeSure(send: Promise<unknown>, isDone: () => Promise<boolean>) {
  try {
    await send;
  } catch (error) {
    if (!mayHaveActed(error) || !(await isDone())) throw error;
  }
}

const isPostGone = (id: string) =>
  fetchGalleryPost(id).then(
    () => false,
    (error) => isApiErrorCode(error, 'NOT_FOUND'),
  );

/** Whatever shows a post, or the works that are free again once it is taken down. */
const placesOfPosts = () => [
  galleryKeys.works(),
  galleryKeys.tasks(),
  galleryKeys.feedAll(),
  galleryKeys.tagFeeds(),
  galleryKeys.communityPostsAll(),
  galleryKeys.likedPostsAll(),
  galleryKeys.savedPostsAll(),
  galleryKeys.publications(),
  galleryKeys.drafts(),
  galleryKeys.users(),
];

/** Takes the post down, back among its author's drafts. */
export const useDeleteOwnGalleryPost = (id: string) =>
  useWrite({
    send: () =>
      sendAndMakeSure(galleryPatch(apiPath`/api/gallery/posts/${id}`, { status: 'DRAFT' }), () =>
        isPostGone(id),
      ),
    outdates: () => [
      // The page that shows it is about to close. Read again, it would say that the post is gone.
      { queryKey: galleryKeys.post(id), refetchType: 'none' },
      ...placesOfPosts(),
    ],
    onError: (error) => {
      // It was taken down elsewhere, and must not go on standing here.
      if (isApiErrorCode(error, 'NOT_FOUND')) {
        void refreshQueries([galleryKeys.post(id), ...placesOfPosts()]);
      }
    },
  });

export const useUpdatePostDraft = (id: string) =>
  useWrite({
    send: (changes: object) => galleryPatch(apiPath`/api/gallery/drafts/${id}`, changes),
    outdates: () => [galleryKeys.drafts()],
  });

export const useDeletePostDraft = (id: string) =>
  useWrite({
    send: () => galleryDelete(apiPath`/api/gallery/drafts/${id}`),
    outdates: () => [galleryKeys.drafts()],
  });

/** The server marks messages about the work as read. */
export const useTrackGalleryWorkView = (id: string) =>
  useWrite({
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
  const { status, rejectReason = null, postId = null } = checkData(publicationAnswer, answer);
  return { workId, status, rejectReason, postId: taskId ? postId : null };
}

export const usePublishOwnGalleryWork = () =>
  useWrite({
    send: publishWork,
    apply: ({ workId, status, rejectReason }) => [
      change(galleryKeys.work(workId), (work: GalleryWork) => ({ ...work, status, rejectReason })),
    ],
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
  useWrite({
    send: () =>
      sendAndMakeSure(galleryPost(apiPath`/api/gallery/works/${id}/archive`), () =>
        fetchGalleryWork(id).then(
          ({ status }) => status === 'ARCHIVED',
          () => false,
        ),
      ),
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
  useWrite({
    send: async ({ fileUri, name }: { fileUri: string; name?: string }) => {
      const fields = name ? { name } : undefined;
      // The post composer stays locked meanwhile.
      const answer = await galleryUpload('/api/user-assets', fileUri, fields, {
        timeoutMs: 60_000,
      });
      return checkData(uploadedAssetAnswer, answer);
    },
    outdates: outdatesAssets,
  });

export const useRenameUserAsset = () =>
  useWrite({
    send: ({ id, ...changes }: { id: string; name: string }) =>
      galleryPatch(apiPath`/api/user-assets/${id}`, changes),
    outdates: outdatesAssets,
  });

export const useDeleteUserAsset = () =>
  useWrite({
    send: (id: string) => galleryDelete(apiPath`/api/user-assets/${id}`),
    outdates: outdatesAssets,
  });

/** Marks a material as just used, so that it comes first. */
export const useTouchUserAsset = () =>
  useWrite({
    send: (id: string) => galleryPost(apiPath`/api/user-assets/${id}/touch`),
    outdates: outdatesAssets,
  });

const storedImageAnswer = z.looseObject({ assetId: z.string(), url: z.string() });

type TemplateImage = { templateId: string; inputId: string };

export const useUploadGalleryImage = () =>
  useWrite({
    send: async ({ fileUri, templateId, inputId }: TemplateImage & { fileUri: string }) => {
      const fields = { templateId, inputId };
      const options = { timeoutMs: 120_000 };
      return checkData(
        storedImageAnswer,
        await galleryUpload('/api/gallery/uploads', fileUri, fields, options),
      );
    },
  });

/** Readies a picture of the library for an input of a template. */
export const usePrepareGalleryMatch = () =>
  useWrite({
    send: async (input: TemplateImage & { assetId: string }) =>
      checkData(storedImageAnswer, await galleryPost('/api/gallery/match/prepare', input)),
  });

export const useMatchGalleryUpload = () =>
  useWrite({
    send: (fileUri: string) => galleryUpload('/api/gallery/match-uploads', fileUri),
  });

export const useMatchGalleryTemplates = () =>
  useWrite({
    send: async (input: { assetId: string; limit: number; excludeTemplateIds?: string[] }) =>
      checkData(matchBatchSchema, await galleryPost('/api/gallery/match', input)),
  });

export const useSaveMyGalleryCategoryOrder = () =>
  useWrite({
    send: async (categoryKeys: string[]) =>
      checkData(
        categoryOrderSchema,
        await galleryPut('/api/gallery/me/category-order', { categoryKeys }),
      ),
    apply: (order) => [change(galleryKeys.categoryOrder(getViewerId() ?? ''), () => order)],
  });
