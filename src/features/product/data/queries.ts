/*
 * Fetches what product pages need besides prices in the cart: the product, its colours, a
 * template's selling point, size tables and discount rules. An answer is checked against a schema
 * and cached under a key from the factories at the top. Hooks that need an id accept a missing one
 * and then stay disabled, with an empty string in the key.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { readApiFailure } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

import { discountRuleSchema, productColorSchema, productSchema } from './schema';
import { sizeTableSchema } from './size-table';

/**
 * The keys with an id extend those without, so invalidating details() reaches every product's
 * detail but not its colours.
 */
export const productKeys = {
  all: ['products'] as const,
  details: () => ['products', 'detail'] as const,
  detail: (id: string) => ['products', 'detail', id] as const,
  colorsAll: () => ['products', 'colors'] as const,
  colors: (id: string) => ['products', 'colors', id] as const,
  templateSellingPoints: () => ['products', 'template-selling-point'] as const,
  templateSellingPoint: (id: string) => ['products', 'template-selling-point', id] as const,
  promoPreviewAll: () => ['products', 'promo-preview'] as const,
  promoPreview: (skuId?: string | null) => ['products', 'promo-preview', skuId ?? ''] as const,
};
export const discountKeys = {
  all: ['discounts'] as const,
  // An empty category counts as none, just as in the request of useDiscountRules, so key and
  // request agree.
  byCategory: (category?: string | null) => ['discounts', category || 'global'] as const,
};
export const sizeTableKeys = {
  all: ['size-tables'] as const,
  byType: (slug: string) => ['size-tables', slug] as const,
};

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
type Id = string | null | undefined;

/** Keeps the answer in its envelope: the product is its `data`. */
export const productQuery = (id: string) =>
  queryOptions({
    queryKey: productKeys.detail(id),
    queryFn: async () => ({
      data: await readData(productSchema, apiClient.get(apiPath`/products/${id}`)),
    }),
    retry: retryUnlessGone,
  });
export const useProductDetail = (id: Id, enabled = true) =>
  useQuery({ ...productQuery(id ?? ''), enabled: enabled && Boolean(id) });

/**
 * Colours are refetched after 5 minutes at the earliest but kept for 30 once unused, so a page
 * opened again in between shows the old ones while new ones load.
 */
export const productColorsQuery = (id: string) =>
  queryOptions({
    queryKey: productKeys.colors(id),
    queryFn: () =>
      readData(listOf(productColorSchema), apiClient.get(apiPath`/products/${id}/colors`)),
    staleTime: 5 * MINUTE,
    gcTime: 30 * MINUTE,
    retry: retryUnlessGone,
  });
export const useProductColors = (id: Id, enabled = true) =>
  useQuery({ ...productColorsQuery(id ?? ''), enabled: enabled && Boolean(id) });

/** How people call a colour of a product; its identifier until that is known. */
export function useColorDisplayName(productId: Id, colorIdentifier: string): string {
  const { data } = useProductColors(productId);
  // Letter case matters here: "white" does not find "WHITE" and would be shown as it stands.
  const color = data?.find((each) => each.colorIdentifier === colorIdentifier);
  return color?.displayName ?? colorIdentifier;
}

const templatePath = (id: string) => apiPath`/product-templates/${id}`;

export const useProductTemplateSellingPoint = (templateId: Id, enabled = true) =>
  useQuery({
    queryKey: productKeys.templateSellingPoint(templateId ?? ''),
    queryFn: async () => {
      const template = apiClient.get(templatePath(templateId ?? ''));
      // The library takes undefined from a query function for an error, so a missing selling point
      // has to become null.
      return (await readData(z.object({ sellingPoint: text }), template)).sellingPoint ?? null;
    },
    staleTime: HOUR,
    enabled: enabled && Boolean(templateId),
  });

/**
 * Keeps 0, which a plain truth test would lose, and turns -1, NaN and "12" into null.
 */
export const priceOrNull = (price: unknown): number | null =>
  typeof price === 'number' && Number.isFinite(price) && price >= 0 ? price : null;

/** Null for a category without sizes to measure. */
async function fetchSizeTable(slug: string) {
  try {
    // The await has to stay: without it a rejected request would leave the function past the catch
    // below.
    return await readData(sizeTableSchema.nullable(), apiClient.get(apiPath`/size-tables/${slug}`));
  } catch (error) {
    // A 404 becomes a successful null, which is cached for a day like a table. Other failures go
    // on to the query as errors.
    if (readApiFailure(error).status === 404) return null;
    throw error;
  }
}

export const useSizeTable = (slug: Id) =>
  useQuery({
    queryKey: sizeTableKeys.byType(slug ?? ''),
    queryFn: () => fetchSizeTable(slug ?? ''),
    staleTime: 24 * HOUR,
    enabled: Boolean(slug),
  });

/** The tiers for many pieces of a category, such as "T_SHIRT". */
export const useDiscountRules = (skuCategory: Id, enabled = true) =>
  useQuery({
    queryKey: discountKeys.byCategory(skuCategory),
    queryFn: () => {
      // Without a category the request carries no parameter, and the answer is kept under
      // "global". This hook therefore runs without one, unlike those that need an id.
      const params = skuCategory ? { skuCategory } : undefined;
      return readData(listOf(discountRuleSchema), apiClient.get('/discounts', { params }));
    },
    enabled,
  });
