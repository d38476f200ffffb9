import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';

import { galleryKeys } from './keys';
import type { GalleryPost } from './schema';

export type CacheSnapshot = [key: QueryKey, value: unknown][];
export type PostChange = (post: GalleryPost) => GalleryPost;

type Update = (value: unknown, postId: string, change: PostChange) => unknown;

const updatePostDetail: Update = (value, postId, change) =>
  (value as Partial<GalleryPost> | undefined)?.id === postId ? change(value as GalleryPost) : value;

type PagesOf<Item> = InfiniteData<{ items: Item[] }> | undefined;

const updateDirectPostList: Update = (value, postId, change) =>
  mapItems(value as PagesOf<GalleryPost>, (post) => (post.id === postId ? change(post) : post));

const updateMixedPostList: Update = (value, postId, change) =>
  mapItems(value as PagesOf<{ data: GalleryPost }>, (item) =>
    item.data.id === postId ? { ...item, data: change(item.data) } : item,
  );

/**
 * Changes items of a paged list. Pages without a change stay the same objects, and so does the
 * whole list when nothing changed: only then do lists on screen draw nothing again.
 */
function mapItems<Item>(data: PagesOf<Item>, change: (item: Item) => Item): PagesOf<Item> {
  if (!data) return data;
  const pages = mapKept(data.pages, (page) => {
    const items = mapKept(page.items, change);
    return items === page.items ? page : { ...page, items };
  });
  return pages === data.pages ? data : { ...data, pages };
}

/** `map` that gives the same list back when no item changed. */
export function mapKept<Item>(items: Item[], change: (item: Item) => Item): Item[] {
  let changed: Item[] | null = null;
  for (let index = 0; index < items.length; index += 1) {
    const item = change(items[index]!);
    if (item === items[index]) continue;
    changed ??= [...items];
    changed[index] = item;
  }
  return changed ?? items;
}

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
    for (const [key, value] of queryClient.getQueriesData({ queryKey })) {
      const changed = update(value, postId, change);
      if (changed !== value) queryClient.setQueryData(key, changed);
    }
  }
}

export function restoreGalleryPostCaches(queryClient: QueryClient, snapshot: CacheSnapshot): void {
  for (const [key, value] of snapshot) queryClient.setQueryData(key, value);
}

/** A first load that a change had to cancel does not begin again by itself. */
export function restartCancelledLoads(queryClient: QueryClient, postId: string): void {
  for (const [queryKey] of getGalleryPostCacheTargets(postId)) {
    void queryClient.refetchQueries({
      queryKey,
      type: 'active',
      predicate: ({ state }) => state.data === undefined && state.fetchStatus === 'idle',
    });
  }
}
