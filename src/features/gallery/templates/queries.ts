import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { z } from 'zod';

import { usePages } from '@/data/paging';
import { checkData } from '@/data/read-data';
import { listOf, pageOf } from '@/data/schema-parts';
import { apiPath } from '@/lib/api-path';

import { cacheGalleryTemplates } from '../feeds/queries';
import { galleryGet, galleryPost, useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryPages } from '../gallery-pages';
import { galleryKeys } from '../keys';
import {
  galleryTemplateSchema,
  matchedTemplateSchema,
  popularTemplateSchema,
  styleFamilySchema,
} from './schema';

const FIVE_MINUTES_MS = 300_000;
/** The most templates that a match may leave out. */
const MAX_EXCLUDED_TEMPLATES = 100;

const fetchTemplate = async (id: string) =>
  checkData(galleryTemplateSchema, await galleryGet(apiPath`/gallery/templates/${id}`));

const fetchPopular = async () =>
  checkData(listOf(popularTemplateSchema), await galleryGet('/gallery/templates/popular'));

async function fetchPopularTemplates(queryClient: QueryClient) {
  const entries = await fetchPopular();
  const templates = await Promise.all(entries.map(({ templateId }) => fetchTemplate(templateId)));
  cacheGalleryTemplates(queryClient, templates);
  return entries.map((entry, index) => ({ ...entry, template: templates[index]! }));
}

export function usePopularTemplates(enabled = true) {
  const queryClient = useQueryClient();
  return useQuery({
    queryKey: galleryKeys.popularTemplates(),
    queryFn: () => fetchPopularTemplates(queryClient),
    enabled,
  });
}

/** @later */
export const usePopularTemplateRankings = () =>
  useQuery({ queryKey: galleryKeys.popularTemplateRankings(), queryFn: fetchPopular });

export const useStyleFamilies = (enabled = true) =>
  useQuery({
    queryKey: galleryKeys.styleFamilies(),
    queryFn: async () =>
      checkData(listOf(styleFamilySchema), await galleryGet('/gallery/template-style-families')),
    enabled,
    staleTime: FIVE_MINUTES_MS,
  });

const templatePageSchema = pageOf(galleryTemplateSchema);

export function useStyleReferenceTemplates(limit = 20, styleFamily?: string, enabled = true) {
  const queryClient = useQueryClient();
  const kind = 'STYLE_REF';
  return usePages(
    galleryPages({
      queryKey: galleryKeys.publicTemplates(kind, limit, styleFamily),
      path: () => '/gallery/templates',
      params: () => ({ kind, ...(styleFamily && { styleFamily }), limit: String(limit) }),
      page: templatePageSchema,
      enabled,
      onPage: ({ items }) => cacheGalleryTemplates(queryClient, items),
    }),
  );
}

export const matchBatchSchema = z.looseObject({
  results: listOf(matchedTemplateSchema),
  hasMore: z.boolean().catch(false),
});

/** Templates that suit a picture of the viewer, in batches that leave out the earlier ones. */
export function useMatchedGalleryTemplates(assetId = '', limit = 8) {
  return usePages({
    queryKey: galleryKeys.matchedTemplates(assetId, limit),
    queryFn: async ({ pageParam }) => {
      if (!assetId) throw new Error('A user asset id is required to match gallery templates');
      const excluded = pageParam.length > 0 && { excludeTemplateIds: pageParam };
      const answer = await galleryPost('/gallery/match', { assetId, limit, ...excluded });
      return checkData(matchBatchSchema, answer);
    },
    initialPageParam: [] as string[],
    getNextPageParam: ({ hasMore }, batches) => {
      const seen = new Set(
        batches.flatMap(({ results }) => results.map(({ templateId }) => templateId)),
      );
      return hasMore && seen.size <= MAX_EXCLUDED_TEMPLATES ? [...seen] : undefined;
    },
    enabled: useAuthenticatedGalleryQueryEnabled(assetId !== ''),
    staleTime: Infinity,
    retry: false,
  });
}

export const useGalleryTemplate = (id = '') =>
  useQuery({
    queryKey: galleryKeys.template(id),
    queryFn: () => fetchTemplate(id),
    enabled: id !== '',
    staleTime: FIVE_MINUTES_MS,
  });
