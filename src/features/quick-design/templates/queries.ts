/*
 * Fetches product templates through React Query, one by its slug or as two separate lists. Each
 * query function hands its schema and a running request to `readData`, and the result stays fresh
 * for an hour under a key from `designKeys`. The hook for one product spreads the options of
 * `productTemplateQuery`, so a component and code that awaits the product share one cache entry.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { listOf } from '@/data/schema-parts';
import { useUntilAnswered } from '@/data/until-answered';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

import { printOnDemandTemplateSchema, productTemplateSchema } from './schema';

/**
 * Keys nest: invalidating `templates()` also reaches every `template(slug)`, while
 * `podTemplates()` stands beside them and is reached only through `all` or by itself.
 */
export const designKeys = {
  all: ['quick-design'] as const,
  templates: () => [...designKeys.all, 'templates'] as const,
  template: (slug: string) => [...designKeys.templates(), slug] as const,
  podTemplates: () => [...designKeys.all, 'pod-templates'] as const,
  mockup: (id: string) => [...designKeys.all, 'mockup', id] as const,
};

/**
 * Both lists arrive as an object with a `templates` field, so one wrapper serves either item
 * schema.
 */
const listOfTemplates = <Template extends z.ZodType>(template: Template) =>
  z.looseObject({ templates: listOf(template) });

const ONE_HOUR_MS = 3_600_000;

/** Also for code that needs a product before it goes on: `queryClient.ensureQueryData`. */
export const productTemplateQuery = (slug: string) =>
  queryOptions({
    staleTime: ONE_HOUR_MS,
    queryKey: designKeys.template(slug),
    retry: retryUnlessGone,
    // The slug can come from a link.
    queryFn: ({ signal }) =>
      readData(
        productTemplateSchema,
        apiClient.get(apiPath`/product-templates/${slug}`, { signal }),
      ),
  });

/**
 * Without a slug the query is disabled, so the fallback only satisfies the types and nothing is
 * fetched on mount.
 */
export const useProductTemplate = (slug?: string | null) =>
  useUntilAnswered(useQuery({ ...productTemplateQuery(slug ?? ''), enabled: Boolean(slug) }));

/** @later */
export const useProductTemplates = () =>
  useQuery({
    staleTime: ONE_HOUR_MS,
    queryKey: designKeys.templates(),
    queryFn: async ({ signal }) => {
      const call = apiClient.get('/product-templates', { signal });
      // Unwrapped inside the query function, so the cache holds the bare array. Code that writes
      // to this key has to store an array too.
      return (await readData(listOfTemplates(productTemplateSchema), call)).templates;
    },
  });

/** The products that can be made to order. */
export const usePrintOnDemandTemplates = (enabled = true) =>
  useQuery({
    staleTime: ONE_HOUR_MS,
    queryKey: designKeys.podTemplates(),
    queryFn: async ({ signal }) => {
      const call = apiClient.get('/print-on-demand/templates', { signal });
      return (await readData(listOfTemplates(printOnDemandTemplateSchema), call)).templates;
    },
    enabled,
  });
