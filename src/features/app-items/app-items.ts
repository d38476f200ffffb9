import { queryOptions, useQuery, type UseQueryOptions } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

// Small groups of pictures and films that the server keeps, so that they change without a release.

const appItemSchema = z.looseObject({
  id: z.union([z.string(), z.number()]).transform(String),
  mediaType: z.string(),
  imageUrl: z.string().nullish(),
  videoUrl: z.string().nullish(),
  linkUrl: z.string().nullish(),
});
export type AppItem = z.infer<typeof appItemSchema>;

const groupSchema = z.object({ items: z.array(appItemSchema).nullish() }).nullable();

export const appItemKeys = {
  all: ['app-items'] as const,
  group: (slug: string) => [...appItemKeys.all, slug] as const,
};

const NO_ITEMS: AppItem[] = [];

export async function fetchAppItems(slug: string): Promise<AppItem[]> {
  const group = await readData(groupSchema, apiClient.get(apiPath`/metadata/app-images/${slug}`));
  if (!group) throw new Error(`App items response missing data field for slug: ${slug}`);
  return group.items ?? NO_ITEMS;
}

const appItemsQuery = (slug: string) =>
  queryOptions({
    queryKey: appItemKeys.group(slug),
    queryFn: () => fetchAppItems(slug),
    staleTime: 300_000,
    gcTime: 600_000,
  });

export const useAppItems = (slug: string, options?: Partial<UseQueryOptions<AppItem[]>>) =>
  useQuery({ ...appItemsQuery(slug), ...options } as UseQueryOptions<AppItem[]>);

export const filterImageItems = (items: AppItem[]) =>
  items.filter(({ mediaType }) => mediaType === 'image');

const BANNER = 'home_banner';

export const bannerItemsQuery = () => appItemsQuery(BANNER);

export function useBannerItems(slug = BANNER) {
  const query = useAppItems(slug, { refetchOnWindowFocus: 'always' });
  const { data: items = NO_ITEMS, isLoading, isRefetching, refetch } = query;
  return { items, isReady: items.length > 0, isLoading, isRefetching, refetch };
}
