import { queryOptions, useQuery, type UseQueryOptions } from '@tanstack/react-query';

import { fetchAppItems } from './api';
import type { AppItem } from './schema';

export const appItemKeys = {
  all: ['app-items'] as const,
  group: (slug: string) => [...appItemKeys.all, slug] as const,
};

const appItemsQuery = (slug: string) =>
  queryOptions({
    queryKey: appItemKeys.group(slug),
    queryFn: () => fetchAppItems(slug),
    staleTime: 300_000,
    gcTime: 600_000,
  });

export const useAppItems = (slug: string, options?: Partial<UseQueryOptions<AppItem[]>>) =>
  useQuery({ ...appItemsQuery(slug), ...options } as UseQueryOptions<AppItem[]>);

const BANNER = 'home_banner';
const NO_ITEMS: AppItem[] = [];

export const bannerItemsQuery = () => appItemsQuery(BANNER);

export function useBannerItems(slug = BANNER) {
  const query = useAppItems(slug, { refetchOnWindowFocus: 'always' });
  const { data: items = NO_ITEMS, isLoading, isRefetching, refetch } = query;
  return { items, isReady: items.length > 0, isLoading, isRefetching, refetch };
}
