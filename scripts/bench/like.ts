import { type InfiniteData, InfiniteQueryObserver, QueryClient } from '@tanstack/react-query';

import { createEdits } from '@/data/edits';
import { galleryKeys } from '@/features/gallery/keys';
import { changePost } from '@/features/gallery/posts/post-copies';
import type { GalleryPost } from '@/features/gallery/posts/schema';

type Feed = InfiniteData<{ items: GalleryPost[] }>;

const PAGES = 50;
const POSTS = 20;
const LIKES = 101;

const post = (id: string): GalleryPost => ({
  id,
  author: { id: 'ada', name: 'Ada', username: 'ada' },
  content: 'Two evenings of work',
  images: [{ url: `https://pictures.invalid/${id}.jpg`, width: 1200, height: 1600 }],
  postWorks: [],
  tags: ['cats', 'posters'],
  viewerLiked: false,
  viewerSaved: false,
  likeCount: 7,
  saveCount: 0,
  reblogCount: 0,
  comments: 2,
  commentsEnabled: true,
});

const liked = (one: GalleryPost): GalleryPost => ({
  ...one,
  viewerLiked: !one.viewerLiked,
  likeCount: one.likeCount + 1,
});

/** What the app does for a like, and what somebody would write who has only the query library. */
const WAYS = {
  app: (client: QueryClient) => {
    const openEdit = createEdits(client);
    return async (id: string) => openEdit(changePost(id, liked)).accept();
  },
  bare: (client: QueryClient) => async (id: string) => {
    await client.cancelQueries({ queryKey: galleryKeys.feedAll() });
    client.setQueriesData<Feed>(
      { queryKey: galleryKeys.feedAll() },
      (feed) =>
        feed && {
          ...feed,
          pages: feed.pages.map((page) => ({
            ...page,
            items: page.items.map((one) => (one.id === id ? liked(one) : { ...one })),
          })),
        },
    );
  },
};

/** Milliseconds for each of many likes in a long feed that is on screen. */
export async function timeLikes(way: keyof typeof WAYS): Promise<number[]> {
  const client = new QueryClient();
  const queryKey = galleryKeys.scopedFeed('discover', 'hot');
  const pages = Array.from({ length: PAGES }, (_, page) => ({
    items: Array.from({ length: POSTS }, (__, index) => post(`${page}-${index}`)),
  }));
  client.setQueryData(queryKey, { pages, pageParams: pages.map((_, index) => index) });
  const stop = new InfiniteQueryObserver(client, {
    queryKey,
    queryFn: () => pages[0]!,
    initialPageParam: 0,
    getNextPageParam: () => undefined,
    staleTime: Infinity,
  }).subscribe(() => {});

  const likePost = WAYS[way](client);
  const times: number[] = [];
  for (let like = 0; like < LIKES; like += 1) {
    const start = performance.now();
    await likePost(`${(like * 7) % PAGES}-${like % POSTS}`);
    times.push(performance.now() - start);
  }
  stop();
  client.clear();
  return times;
}
