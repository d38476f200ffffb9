import { z } from 'zod';

import { makeSure } from '@/data/read-data';
import { refreshQueries, useWrite } from '@/data/write';
import { isApiErrorCode } from '@/lib/api-errors';

import { galleryDelete, galleryPatch, galleryPostOnce } from '../api';
import { galleryKeys, placesOfPosts } from '../keys';
import { draftPath, fetchGalleryPost, postPath } from './queries';

type NewPost = {
  communityId: string;
  content: string;
  images?: { url: string; width: number; height: number }[];
  status: 'PUBLISHED' | 'DRAFT';
};

type PostCreation = NewPost & {
  /**
   * What the post is made of on this phone, by which a retry is recognised. Its pictures cannot tell:
   * they get new addresses with each upload.
   */
  madeOf?: unknown;
};

// Only what is needed to open it: a post that exists must not look like a failure.
const createdPostAnswer = z.looseObject({ id: z.string() });

export const useCreateGalleryPost = () =>
  useWrite({
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: ({ madeOf, ...post }: PostCreation) =>
      galleryPostOnce(createdPostAnswer, '/gallery/posts', post, {
        identity: madeOf ?? post,
        maxAgeMs: 600_000,
      }),
    outdates: placesOfPosts,
  });

const isPostGone = (id: string) =>
  fetchGalleryPost(id).then(
    () => false,
    (error) => isApiErrorCode(error, 'NOT_FOUND'),
  );

/** Once a post is taken down, its works can be published again. */
const placesOfPostAndWorks = () => [galleryKeys.works(), galleryKeys.tasks(), ...placesOfPosts()];

/** Takes the post down, back among its author's drafts. */
export const useDeleteOwnGalleryPost = (id: string) =>
  useWrite({
    repeatable: false,
    send: () => makeSure(galleryPatch(postPath(id), { status: 'DRAFT' }), () => isPostGone(id)),
    outdates: () => [
      // The page that shows it is about to close. Read again, it would say that the post is gone.
      { queryKey: galleryKeys.post(id), refetchType: 'none' },
      ...placesOfPostAndWorks(),
    ],
    onError: (error) => {
      // It was taken down elsewhere, and must not go on standing here.
      if (isApiErrorCode(error, 'NOT_FOUND')) {
        void refreshQueries([galleryKeys.post(id), ...placesOfPostAndWorks()]);
      }
    },
  });

/** @later */
export const useUpdatePostDraft = (id: string) =>
  useWrite({
    repeatable: 'change',
    send: (changes: object) => galleryPatch(draftPath(id), changes),
    outdates: () => [galleryKeys.drafts()],
  });

/** @later */
export const useDeletePostDraft = (id: string) =>
  useWrite({
    repeatable: 'removal',
    send: () => galleryDelete(draftPath(id)),
    outdates: () => [galleryKeys.drafts()],
  });
