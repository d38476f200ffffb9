/*
 * Describes the two paged requests for gallery features, the full list and the home selection, and
 * wraps each in a hook. Both check their pages against the same summary schema.
 */
import { usePages } from '@/data/paging';
import { galleryPages } from '@/features/gallery/gallery-pages';
import { pageOf } from '@/data/schema-parts';
import { galleryKeys } from '@/features/gallery/keys';
import { mayTryAgain } from '@/lib/query-client';

import { featureSummarySchema } from './schema';

const featurePageSchema = pageOf(featureSummarySchema);

export const useGalleryFeatures = (limit = 20) =>
  usePages(
    galleryPages({
      queryKey: galleryKeys.features(limit),
      path: () => '/gallery/features',
      // The limit is part of the cache key as well as the request, so lists of different lengths
      // stay separate.
      params: () => ({ limit: String(limit) }),
      page: featurePageSchema,
    }),
  );

export const homeFeaturesQuery = (limit = 3) => ({
  ...galleryPages({
    queryKey: galleryKeys.homeFeatures(limit),
    path: () => '/gallery/home/features',
    params: () => ({ limit: String(limit) }),
    page: featurePageSchema,
  }),
  // Home always exists: a 404 comes from a server that restarts, and is worth another try.
  retry: mayTryAgain,
});

/**
 * An undefined limit falls through to the default of 3 in homeFeaturesQuery.
 */
export const useHomeGalleryFeatures = (limit?: number) => usePages(homeFeaturesQuery(limit));
