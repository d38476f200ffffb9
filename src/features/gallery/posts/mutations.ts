import { z } from 'zod';

import { makeOnce, newerOf, useReadBefore } from '@/data/make-once';
import { checkData } from '@/data/read-data';
import { useSession } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { isApiErrorCode } from '@/lib/api-errors';

import { galleryDelete, galleryPatch, galleryPost } from '../api';
import { galleryKeys, placesOfPosts } from '../keys';
import { draftPath, firstPosts, postPath } from './queries';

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

export function useCreateGalleryPost() {
  const ownPosts = firstPosts(useSession().data?.user.username ?? undefined);
  useReadBefore(ownPosts);
  return useWrite({
    repeatable: false,
    opensSignIn: 'and goes on',
    send: ({ madeOf, ...post }: PostCreation) =>
      makeOnce({
        subject: ['post', post.content],
        content: madeOf ?? post,
        send: async () => checkData(createdPostAnswer, await galleryPost('/gallery/posts', post)),
        place: ownPosts,
        alike: (posts) => posts,
        answerWith: (made, posts) =>
          newerOf(made, posts).findLast(({ content }) => content === post.content),
      }),
    outdates: placesOfPosts,
  });
}

/** Once a post is taken down, its works can be published again. */
const placesOfPostAndWorks = () => [galleryKeys.works(), galleryKeys.tasks(), ...placesOfPosts()];

/** Takes the post down, back among its author's drafts. */
export const useDeleteOwnGalleryPost = (id: string) =>
  useWrite({
    repeatable: 'removal',
    send: () => galleryPatch(postPath(id), { status: 'DRAFT' }),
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
