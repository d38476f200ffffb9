/*
 * Reads works from the server: one by id, those of a user page by page, and the signed-in user's
 * own as a list. Each answer passes a schema before it reaches a screen, and is cached under a key
 * from `galleryKeys`, through which the mutations patch or outdate it.
 */
import { useQuery } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { checkData } from '@/data/read-data';
import { listOf, pageOf } from '@/data/schema-parts';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryPages } from '../gallery-pages';
import { galleryKeys } from '../keys';
import { galleryWorkSchema } from './schema';

const workListSchema = listOf(galleryWorkSchema);

export const fetchGalleryWork = async (id: string) =>
  checkData(galleryWorkSchema, await galleryGet(apiPath`/gallery/works/${id}`));

/**
 * The id may be missing while a screen still waits for its parameters. It then becomes an empty
 * string, which keeps the query from running and asking for a path without an id.
 */
export const useGalleryWork = (id = '') =>
  useQuery({
    queryKey: galleryKeys.work(id),
    queryFn: () => fetchGalleryWork(id),
    retry: retryUnlessGone,
    // A notice may have led here, because the work has passed its review.
    refetchOnMount: 'always',
    enabled: id !== '',
  });

const workPageSchema = pageOf(galleryWorkSchema);

const userWorksPath = (username: string) => apiPath`/gallery/users/${username}/works`;

/** @later */
export const useGalleryUserWorks = (username = '') =>
  usePages(
    galleryPages({
      queryKey: galleryKeys.userWorks(username),
      path: () => userWorksPath(username),
      page: workPageSchema,
      enabled: username !== '',
    }),
  );

export function useMyGalleryWorks(enabled = true) {
  return useQuery({
    queryKey: galleryKeys.publications(),
    queryFn: async () => checkData(workListSchema, await galleryGet('/gallery/me/publications')),
    enabled: useAuthenticatedGalleryQueryEnabled(enabled),
  });
}
