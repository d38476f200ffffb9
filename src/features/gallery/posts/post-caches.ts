import { partialMatchKey, type QueryClient, type QueryKey } from '@tanstack/react-query';

import { type CacheSnapshot, editQueries, mapItems, type PagedList } from '@/data/cache-edits';
import { galleryKeys } from '../keys';
import type { GalleryPost } from '../schema';

export { restoreSnapshot as restoreGalleryPostCaches } from '@/data/cache-edits';

type PostChange = (post: GalleryPost) => GalleryPost;

type Update = (value: unknown, postId: string, change: PostChange) => unknown;

const updatePostDetail: Update = (value, postId, change) =>
  (value as Partial<GalleryPost> | undefined)?.id === postId ? change(value as GalleryPost) : value;

type PagesOf<Item> = PagedList<'items', Item> | undefined;

const updateDirectPostList: Update = (value, postId, change) =>
  mapItems(value as PagesOf<GalleryPost>, 'items', (post) =>
    post.id === postId ? change(post) : post,
  );

const updateMixedPostList: Update = (value, postId, change) =>
  mapItems(value as PagesOf<{ data: GalleryPost }>, 'items', (item) =>
    item.data.id === postId ? { ...item, data: change(item.data) } : item,
  );

/** Every place in the cache where a copy of one post can be. */
export const getGalleryPostCacheTargets = (postId: string): [prefix: QueryKey, Update][] => [
  [galleryKeys.post(postId), updatePostDetail],
  [galleryKeys.feedAll(), updateDirectPostList],
  [galleryKeys.tagFeeds(), updateMixedPostList],
  [galleryKeys.communityPostsAll(), updateDirectPostList],
  [galleryKeys.userPostLists(), updateDirectPostList],
  [galleryKeys.likedPostsAll(), updateDirectPostList],
  [galleryKeys.savedPostsAll(), updateDirectPostList],
];

export async function optimisticallyUpdateGalleryPostCaches(
  queryClient: QueryClient,
  postId: string,
  change: PostChange,
): Promise<CacheSnapshot> {
  const targets = getGalleryPostCacheTargets(postId);
  // An answer already on its way would bring the old state back.
  await Promise.all(targets.map(([queryKey]) => queryClient.cancelQueries({ queryKey })));
  const snapshot = targets.flatMap(([queryKey]) => queryClient.getQueriesData({ queryKey }));
  updateGalleryPostCaches(queryClient, postId, change);
  return snapshot as CacheSnapshot;
}

export function updateGalleryPostCaches(
  queryClient: QueryClient,
  postId: string,
  change: PostChange,
): void {
  for (const [queryKey, update] of getGalleryPostCacheTargets(postId)) {
    editQueries(queryClient, queryKey, (value) => update(value, postId, change));
  }
}

/**
 * Gives every copy of one post these fields back. Whole lists stay as they are by now: pages may
 * have come since the snapshot, and other posts may have been liked.
 */
export function restorePostFields(
  queryClient: QueryClient,
  postId: string,
  snapshot: CacheSnapshot,
  fields: readonly (keyof GalleryPost)[],
): void {
  const targets = getGalleryPostCacheTargets(postId);
  for (const [key, value] of snapshot) {
    const [, update] = targets.find(([prefix]) => partialMatchKey(key, prefix))!;
    update(value, postId, (earlier) => {
      const restored = Object.fromEntries(fields.map((field) => [field, earlier[field]]));
      editQueries(queryClient, key, (current) =>
        update(current, postId, (post) => ({ ...post, ...restored })),
      );
      return earlier;
    });
  }
}
