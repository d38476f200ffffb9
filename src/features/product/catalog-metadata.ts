/*
 * Loads the words that products share and turns keys into labels, descriptions and slugs. The
 * prefetch and the hook use the same query, so what one has fetched the other finds in the cache.
 * The answer is checked against the schema, made into maps by key, and read through resolvers that
 * also cover keys without a word and words that are still on their way.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

/**
 * Loose objects let fields through that are not named here. A missing or malformed sizeOrder
 * becomes an empty list instead of failing the whole answer.
 */
const metadataSchema = z.looseObject({
  categories: listOf(z.looseObject({ key: z.string(), label: z.string(), slug: z.string() })),
  materials: listOf(z.looseObject({ key: z.string(), label: z.string(), description: text })),
  /** From small to large. */
  sizeOrder: z.array(z.string()).catch([]),
});
/** The words that all products share: categories, materials and sizes. */
export type CatalogMetadata = z.infer<typeof metadataSchema>;

export const catalogKeys = {
  all: ['catalog'] as const,
  // Begins with the key in all, so invalidating that one reaches the metadata too.
  metadata: () => [...catalogKeys.all, 'metadata'] as const,
};

const TEN_MINUTES_MS = 600_000;

export async function fetchCatalogMetadata(): Promise<CatalogMetadata> {
  const body = (await apiClient.get('/metadata/catalog')) as { data?: unknown } | null;
  // An answer without data fails the query here with a clear message, before the schema sees it.
  if (!body?.data) throw new Error('Catalog metadata response missing data field');
  return metadataSchema.parse(body.data);
}

const metadataQuery = queryOptions({
  queryKey: catalogKeys.metadata(),
  queryFn: fetchCatalogMetadata,
  staleTime: TEN_MINUTES_MS,
});

/**
 * Words that no screen uses any more stay in the cache for ten minutes before they are dropped.
 */
export const useCatalogMetadata = () => useQuery({ ...metadataQuery, gcTime: TEN_MINUTES_MS });

/** Fetches the words before the first screen asks for them. Gives a failure back and never rejects. */
export async function prefetchCatalogMetadata(): Promise<Error | null> {
  const logger = getLogger('NETWORK');
  try {
    // fetchQuery rejects on failure, where prefetchQuery would swallow the error and leave nothing
    // to log or return.
    await queryClient.fetchQuery(metadataQuery);
    logger.info('Catalog metadata prefetched');
    return null;
  } catch (error) {
    logger.error('Catalog metadata prefetch failed', error);
    return error instanceof Error ? error : new Error(String(error));
  }
}

const mapOf = <Entry extends { key: string }>(
  entries: Entry[] | undefined,
  read: (entry: Entry) => string | null | undefined,
) =>
  new Map(
    (entries ?? []).flatMap((entry): [string, string][] => {
      // An empty or missing text gets no entry, so a lookup treats it like an unknown key. If a
      // key occurs twice, the later entry wins.
      const value = read(entry);
      return value ? [[entry.key, value]] : [];
    }),
  );

export const buildMaps = (metadata: CatalogMetadata | undefined) => ({
  materialLabel: mapOf(metadata?.materials, ({ label }) => label),
  materialDesc: mapOf(metadata?.materials, ({ description }) => description),
  categoryLabel: mapOf(metadata?.categories, ({ label }) => label),
  categorySlug: mapOf(metadata?.categories, ({ slug }) => slug),
  sizeOrder: metadata?.sizeOrder ?? [],
});

const STILL_LOADING = '···';

/** How products name their category, material and sizes. */
export function useCatalog() {
  const { data, isLoading, isError } = useCatalogMetadata();
  const maps = buildMaps(data);
  // A known key gives its label. An unknown one gives the loading mark until there is data or an
  // error, and from then on the key itself, so the screen does not wait for good.
  const resolve = (labels: Map<string, string>) => (key?: string | null) => {
    if (!key) return '';
    return labels.get(key) ?? (data || isError ? key : STILL_LOADING);
  };
  return {
    ...maps,
    categories: data?.categories ?? [],
    materials: data?.materials ?? [],
    isLoading,
    isError,
    resolveMaterial: resolve(maps.materialLabel),
    resolveCategory: resolve(maps.categoryLabel),
    // Slugs and descriptions have no loading mark: until the words are there they look the same as
    // for an unknown key.
    resolveCategorySlug: (key: string) => maps.categorySlug.get(key) ?? '',
    resolveMaterialDesc: (key: string) => maps.materialDesc.get(key) ?? null,
  };
}
