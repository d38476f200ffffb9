import type { QueryClient, QueryKey } from '@tanstack/react-query';

import { type Change, change } from '@/data/edits';
import { mapItems, type PagedList } from '@/data/paged-list';

import type { GalleryFeatureItem } from '../feeds/schema';
import { galleryKeys } from '../keys';
import type { GalleryPost } from './schema';

/** Where the pages of a list hold posts themselves. A tag's feed wraps them. */
const POST_LISTS = [
  galleryKeys.feedAll(),
  galleryKeys.communityPostsAll(),
  galleryKeys.userPostLists(),
  galleryKeys.likedPostsAll(),
  galleryKeys.savedPostsAll(),
];

/** Makes the same change to every copy of one post in the cache. */
export function changePost(
  postId: string,
  apply: (post: GalleryPost) => Partial<GalleryPost>,
): Change[] {
  const applyTo = <Value extends { id?: string }>(value: Value): Value =>
    value.id === postId ? { ...value, ...apply(value as unknown as GalleryPost) } : value;
  return [
    // This also finds the post's comments, whose keys begin like its own. They have no id.
    change(galleryKeys.post(postId), (value: { id?: string }) => applyTo(value)),
    ...POST_LISTS.map((prefix) =>
      change(prefix, (list: PagedList<'items', GalleryPost>) => mapItems(list, 'items', applyTo)),
    ),
    change(galleryKeys.tagFeeds(), (list: PagedList<'items', { data: GalleryPost }>) =>
      mapItems(list, 'items', (item) => {
        const data = applyTo(item.data);
        return data === item.data ? item : { ...item, data };
      }),
    ),
  ];
}

type TopicItems = PagedList<'items', GalleryFeatureItem>;

/** The cards of works in topics tell the likes of the post that shows them. */
export function changeLikesOfWorks(postId: string, likes: number): Change[] {
  const inItem = (item: GalleryFeatureItem) =>
    item.type === 'work' && item.work.postId === postId
      ? { ...item, work: { ...item.work, likes } }
      : item;
  return [
    // This also finds the topic itself, whose key begins like that of its list. It has no pages.
    change(galleryKeys.featureDetails(), (list: Partial<TopicItems>) =>
      list.pages ? mapItems(list as TopicItems, 'items', inItem) : list,
    ),
  ];
}

/** The post as a list has it, from which it was opened. */
export function findPostCopy(queryClient: QueryClient, postId: string): GalleryPost | undefined {
  const posts = (prefix: QueryKey) =>
    queryClient
      .getQueriesData<PagedList<'items', GalleryPost | { data: GalleryPost }>>({ queryKey: prefix })
      .flatMap(([, list]) => list?.pages ?? [])
      .flatMap(({ items }) => items)
      .map((item) => ('data' in item ? (item.data as GalleryPost) : (item as GalleryPost)));
  for (const prefix of [...POST_LISTS, galleryKeys.tagFeeds()]) {
    const copy = posts(prefix).find(({ id }) => id === postId);
    if (copy) return copy;
  }
  return undefined;
}
