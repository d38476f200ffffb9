import {
  type InfiniteData,
  partialMatchKey,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';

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
    editQueries(queryClient, queryKey, (value) => update(value, postId, change));
  }
}

/**
 * Changes what is cached without making it look newly loaded: a list that was due to be read again
 * is still due.
 */
export function editQueries<Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data | undefined) => Data | undefined,
): void {
  for (const query of queryClient.getQueryCache().findAll({ queryKey })) {
    const { data, dataUpdatedAt: updatedAt, isInvalidated } = query.state;
    const edited = edit(data as Data | undefined);
    if (edited === data) continue;
    query.setData(edited, { updatedAt, manual: true });
    if (isInvalidated) query.invalidate();
  }
}

export function restoreGalleryPostCaches(queryClient: QueryClient, snapshot: CacheSnapshot): void {
  for (const [key, value] of snapshot) queryClient.setQueryData(key, value);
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

/**
 * Loads that a change cancels do not begin again by themselves: a list would stay a skeleton, or
 * lack its next page. Call this before the change, and what it returns once the server has answered.
 */
export function noteLoads(queryClient: QueryClient, prefixes: QueryKey[]): () => void {
  const loads = prefixes
    .flatMap((queryKey) => queryClient.getQueryCache().findAll({ queryKey, type: 'active' }))
    .filter(({ state }) => state.fetchStatus !== 'idle')
    // Tells whether it was the whole list or its next page.
    .map((query) => ({ query, meta: query.state.fetchMeta ?? undefined }));
  return () => {
    for (const { query, meta } of loads) {
      if (query.isActive() && query.state.fetchStatus === 'idle') {
        query.fetch(undefined, { meta }).catch(() => {});
      }
    }
  };
}
