import { z } from 'zod';

import { change } from '@/data/edits';
import { checkData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiPath } from '@/lib/api-path';

import { galleryPatch, galleryPost } from '../api';
import { galleryKeys, placesOfPosts } from '../keys';
import { type GalleryWork, workStatusSchema } from './schema';

const workPath = (id: string) => apiPath`/gallery/works/${id}`;

/** The server marks messages about the work as read. */
export const useTrackGalleryWorkView = (id: string) =>
  useWrite({
    repeatable: false,
    opensSignIn: false,
    send: () => galleryPost(`${workPath(id)}/view`),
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
  // A status that this app does not know counts as "under review".
  status: workStatusSchema.catch('PENDING'),
  rejectReason: z.string().nullish(),
  postId: z.string().nullish(),
});

async function publishWork({ workId, taskId, ...details }: WorkPublication) {
  const { title, tags, communityId, commentsEnabled } = details;
  const postText = details.postText.trim();
  const answer = taskId
    ? await galleryPost('/gallery/works/publish', {
        taskId,
        title,
        tags,
        ...(communityId && { communityId }),
        ...(postText && { postText }),
        commentsEnabled,
      })
    : await galleryPatch(`${workPath(workId)}/visibility`, {
        visibility: 'PUBLIC',
      });
  const { status, rejectReason = null, postId = null } = checkData(publicationAnswer, answer);
  return { workId, status, rejectReason, postId: taskId ? postId : null };
}

export const usePublishOwnGalleryWork = () =>
  useWrite({
    repeatable: false,
    send: publishWork,
    apply: ({ workId, status, rejectReason }) => [
      change(galleryKeys.work(workId), (work: GalleryWork) => ({ ...work, status, rejectReason })),
    ],
    outdates: () => [galleryKeys.works(), galleryKeys.tasks(), ...placesOfPosts()],
  });

/** What screens offer as deleting a work. */
export const useArchiveOwnGalleryWork = (id: string) =>
  useWrite({
    repeatable: 'change',
    send: () => galleryPost(`${workPath(id)}/archive`),
    outdates: () => [
      galleryKeys.works(),
      galleryKeys.posts(),
      ...placesOfPosts(),
      // The profile also shows finished generations, and this work would come back as one of them.
      galleryKeys.tasks(),
    ],
  });
