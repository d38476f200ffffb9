/*
 * Fetches what the gallery offers for browsing and search. Answers pass through `galleryGet` and
 * then `checkData` with a schema, here or inside `galleryPages`, before they reach the query
 * cache. Shuffled feeds share the module's `seeds` map: a fetch reads the seed there, and
 * `refresh` has to replace it before it asks again. Feature answers fill further cache entries
 * too, since whole templates in them are stored under their own keys.
 */
import {
  infiniteQueryOptions,
  type QueryClient,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { z } from 'zod';

import { usePages } from '@/data/paging';
import { checkData } from '@/data/read-data';
import { listOf, pageOf } from '@/data/schema-parts';
import { useViewerId } from '@/data/session';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryPages } from '../gallery-pages';
import { type FeedSort, galleryKeys } from '../keys';
import { galleryPostSchema, postPageSchema } from '../posts/schema';
import type { TopicTemplate } from '../templates/schema';
import { galleryWorkSummarySchema } from '../works/schema';
import {
  featureItemSchema,
  galleryCatalogSchema,
  galleryCategorySchema,
  type GalleryFeatureItem,
  galleryFeatureSchema,
} from './schema';

const FIVE_MINUTES_MS = 300_000;
const MAX_SEARCH_PAGES = 50;

// The server shuffles by a seed. As long as it stays, each page continues the one before it.
const seeds = new Map<string, string>();

/**
 * Makes a seed on first use and then hands out the same one, even after a screen has unmounted,
 * since the map belongs to the module. Screens with the same `seedKey` share one order.
 */
export function getFeedShuffleSeed(seedKey: string): string {
  return seeds.get(seedKey) ?? rotateFeedShuffleSeed(seedKey);
}

export function rotateFeedShuffleSeed(seedKey: string): string {
  const seed = Date.now().toString(36) + Math.random().toString(36).slice(2, 10);
  seeds.set(seedKey, seed);
  return seed;
}

/** Adds `refresh` to a feed: a new order, and then the feed anew. */
export function useFeedShuffleRefresh<Query extends { refetch: () => Promise<unknown> }>(
  query: Query,
  seedKey: string,
) {
  const { refetch } = query;
  const refresh = () => {
    // Must come before the refetch, which reads the seed from the map while it runs. The seed is
    // not part of the query key, so the new order fills the same cache entry.
    rotateFeedShuffleSeed(seedKey);
    return refetch();
  };
  return { ...query, refresh };
}

/**
 * A missing or malformed `hasMore` counts as false, so the list ends there instead of the page
 * failing.
 */
const hotPageSchema = z.looseObject({
  items: listOf(galleryPostSchema),
  hasMore: z.boolean().catch(false),
});
const wrappedPostPageSchema = pageOf(z.looseObject({ data: galleryPostSchema }));

/**
 * Hot pages go by number and the others by cursor. `queryFn` brings both to one shape, so
 * `getNextPageParam` need not tell them apart.
 */
const feed = (scope: string, sort: FeedSort, seedKey: string) =>
  infiniteQueryOptions({
    queryKey: galleryKeys.scopedFeed(scope, sort),
    initialPageParam: (sort === 'hot' ? 0 : null) as number | string | null,
    queryFn: async ({ pageParam }) => {
      const path = '/gallery/feed';
      if (sort === 'hot') {
        const page = typeof pageParam === 'number' ? pageParam : 0;
        const params = { sort, page: String(page), seed: getFeedShuffleSeed(seedKey) };
        const { items, hasMore } = checkData(hotPageSchema, await galleryGet(path, params));
        return { items, nextPageParam: hasMore ? page + 1 : undefined };
      }
      // The first page has the parameter null and so sends no cursor. Of the sorts that get here,
      // only `latest` sends the seed; for `following`, `refresh` amounts to a plain refetch.
      const answer = await galleryGet(path, {
        sort,
        ...(typeof pageParam === 'string' && { cursor: pageParam }),
        ...(sort === 'latest' && { refreshKey: getFeedShuffleSeed(seedKey) }),
      });
      const { items, nextCursor } = checkData(wrappedPostPageSchema, answer);
      // Takes each post out of its `data` wrapper, so that the items look like those of a hot
      // page. A null or empty cursor becomes undefined, which ends the list.
      return { items: items.map(({ data }) => data), nextPageParam: nextCursor || undefined };
    },
    getNextPageParam: ({ nextPageParam }) => nextPageParam,
  });

export function useGalleryFeed(scope: string, sort: FeedSort, enabled = true) {
  const seedKey = `feed:${scope}:${sort}`;
  // Asked for every sort, because hooks must run in the same order on each render; only
  // `following` uses the answer.
  const isForViewer = useAuthenticatedGalleryQueryEnabled(enabled);
  const query = usePages({
    ...feed(scope, sort, seedKey),
    enabled: sort === 'following' ? isForViewer : enabled,
  });
  return useFeedShuffleRefresh(query, seedKey);
}

export function useGalleryTagFeed(name = '') {
  const seedKey = `tag-feed:${name}`;
  const query = usePages(
    galleryPages({
      queryKey: galleryKeys.tagFeed(name),
      path: () => '/gallery/feed/tag',
      // Runs anew for each fetch, so it picks up the seed that `refresh` has just set. A plain
      // object would still hold the seed of the last render.
      params: () => ({ name, refreshKey: getFeedShuffleSeed(seedKey) }),
      page: wrappedPostPageSchema,
      enabled: name !== '',
    }),
  );
  return useFeedShuffleRefresh(query, seedKey);
}

export const useGalleryCategories = () =>
  useQuery({
    queryKey: galleryKeys.categories(),
    queryFn: async () =>
      checkData(listOf(galleryCategorySchema), await galleryGet('/gallery/categories')),
    staleTime: FIVE_MINUTES_MS,
  });

export const categoryOrderSchema = z.looseObject({ categoryKeys: z.array(z.string()) });

export function useMyGalleryCategoryOrder(enabled = true) {
  return useQuery({
    queryKey: galleryKeys.categoryOrder(useViewerId() ?? ''),
    queryFn: async () =>
      checkData(categoryOrderSchema, await galleryGet('/gallery/me/category-order')),
    enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    staleTime: FIVE_MINUTES_MS,
  });
}

const tagSchema = z.looseObject({ name: z.string() });

export const useHotGalleryTags = (limit = 12) =>
  useQuery({
    queryKey: galleryKeys.hotTags(limit),
    queryFn: async () =>
      checkData(listOf(tagSchema), await galleryGet('/gallery/tags/hot', { limit: String(limit) })),
    staleTime: FIVE_MINUTES_MS,
  });

/** With `works` "1", each community brings a few of its works. */
export const useGalleryCatalog = ({ works }: { works: '0' | '1' }) =>
  useQuery({
    queryKey: galleryKeys.catalog(works),
    queryFn: async () =>
      checkData(galleryCatalogSchema, await galleryGet('/gallery/communities', { works })),
  });

export const useCommunityPosts = ({
  communityId = '',
  pageSize,
}: {
  communityId?: string;
  pageSize: number;
}) =>
  usePages(
    galleryPages({
      queryKey: galleryKeys.communityPosts(communityId, pageSize),
      path: () => '/gallery/posts',
      params: () => ({ communityId, pageSize: String(pageSize) }),
      page: postPageSchema,
      enabled: communityId !== '',
    }),
  );

const featurePath = (key: string) => apiPath`/gallery/features/${key}`;

export const getGalleryFeature = async (key: string) =>
  checkData(galleryFeatureSchema, await galleryGet(featurePath(key)));

export function useGalleryFeature(key = '') {
  const queryClient = useQueryClient();
  return useQuery({
    queryKey: galleryKeys.feature(key),
    queryFn: async () => {
      const feature = await getGalleryFeature(key);
      // Done inside the fetch, so templates are stored when an answer arrives and not on each
      // render. If the check throws, none are stored.
      cacheFeatureItemTemplates(queryClient, feature.items);
      return feature;
    },
    retry: retryUnlessGone,
    enabled: key !== '',
  });
}

const featureItemPageSchema = pageOf(featureItemSchema);

export function useGalleryFeatureItems(key = '', limit = 20) {
  const queryClient = useQueryClient();
  return usePages(
    galleryPages({
      queryKey: galleryKeys.featureItems(key, limit),
      path: () => `${featurePath(key)}/items`,
      params: () => ({ limit: String(limit) }),
      page: featureItemPageSchema,
      enabled: key !== '',
      onPage: ({ items }) => cacheFeatureItemTemplates(queryClient, items),
    }),
  );
}

/** A whole template then opens at once. Kept in its place, a card's fields would leave it empty. */
export function cacheGalleryTemplates(queryClient: QueryClient, templates: TopicTemplate[]): void {
  for (const template of templates) {
    // Cards without `inputs` are skipped and leave an existing entry alone. A whole template
    // overwrites it; if an id comes twice, the last whole one stays.
    if (template.inputs) queryClient.setQueryData(galleryKeys.template(template.id), template);
  }
}

export function cacheFeatureItemTemplates(
  queryClient: QueryClient,
  items: GalleryFeatureItem[],
): void {
  const templates = items.flatMap((item) => (item.type === 'template' ? [item.template] : []));
  cacheGalleryTemplates(queryClient, templates);
}

const searchPageSchema = z.looseObject({
  works: listOf(galleryWorkSummarySchema),
  hasMore: z.boolean().catch(false),
});

export function useGalleryWorkSearch(text: string) {
  // Trimmed before it goes into the key, so " crane " and "crane" share one entry, and blanks
  // alone ask nothing.
  const q = text.trim();
  return usePages({
    queryKey: galleryKeys.workSearch(q),
    queryFn: async ({ pageParam }) => {
      const params = { q, page: String(pageParam) };
      return checkData(searchPageSchema, await galleryGet('/gallery/search/works', params));
    },
    initialPageParam: 1,
    // Pages count from 1, so the next number is one more than the pages held: three loaded lead to
    // 4, and 50 lead to undefined whatever `hasMore` says.
    getNextPageParam: ({ hasMore }, pages) =>
      hasMore && pages.length < MAX_SEARCH_PAGES ? pages.length + 1 : undefined,
    enabled: q !== '',
  });
}
