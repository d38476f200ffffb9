/*
 * Describes two cursor-paged requests for gallery features, one for the full list and one for
 * home, and runs them as infinite queries. Limits are sent as text and default to 20 and 3.
 */
import { useInfiniteQuery } from '@tanstack/react-query';

import { galleryKeys } from './keys';
import { cursorPages } from './paging';
import { pageOf } from './schema-parts';
import { featureSummarySchema } from './topic-schema';

const featurePageSchema = pageOf(featureSummarySchema);

export const useGalleryFeatures = (limit = 20) =>
  useInfiniteQuery(
    cursorPages({
      queryKey: galleryKeys.features(limit),
      path: () => '/api/gallery/features',
      params: () => ({ limit: String(limit) }),
      page: featurePageSchema,
    }),
  );

/**
 * Gives back options without running them, so that other callers can use the same key and request
 * as the hook below.
 */
export const homeFeaturesQuery = (limit = 3) =>
  cursorPages({
    queryKey: galleryKeys.homeFeatures(limit),
    path: () => '/api/gallery/home/features',
    params: () => ({ limit: String(limit) }),
    page: featurePageSchema,
  });

export const useHomeGalleryFeatures = (limit?: number) =>
  useInfiniteQuery(homeFeaturesQuery(limit));
