/*
 * Reads one product together with the rights its creator has over it, and holds the statuses,
 * labels and cache keys that the managing pages work with. An answer goes through a schema whose
 * flags fall back to false, so a right that cannot be read counts as refused. The hooks share one
 * cached entry for an id and take their own part out of it with select. The checks at the end
 * combine such a right with the status of the product.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

import { getAllowedProductTransitions } from './availability';
import { priceOrNull } from './queries';
import { imageSchema } from './schema';

/** Products as their creator sees and manages them. */

export const PRODUCT_MANAGE_TABS = ['all', 'unlisted', 'listed', 'delisted'] as const;
export type ProductManageTab = (typeof PRODUCT_MANAGE_TABS)[number];

/** The server may send others, which are shown by the names that it gives them. */
export type ManagedProductStatus = 'UNLISTED' | 'LISTED' | 'DELISTED';

/**
 * The undefined of "all" means that no status is asked for, so the list request leaves the filter
 * out.
 */
export const TAB_STATUS_FILTER: Record<ProductManageTab, ManagedProductStatus | undefined> = {
  all: undefined,
  unlisted: 'UNLISTED',
  listed: 'LISTED',
  delisted: 'DELISTED',
};

export const TAB_LABEL: Record<ProductManageTab, string> = {
  all: '8w35T_' /* All */,
  unlisted: 'QnHqZ9' /* Not listed */,
  listed: 'lFfZOI' /* Listed */,
  delisted: 'nJa2Wu' /* Delisted */,
};
/**
 * A status from outside this table gives undefined, which is why the value type admits it and a
 * caller needs a fallback.
 */
export const STATUS_LABEL: Record<string, string | undefined> = {
  UNLISTED: TAB_LABEL.unlisted,
  LISTED: TAB_LABEL.listed,
  DELISTED: TAB_LABEL.delisted,
};

export type ProductFilters = { status?: ManagedProductStatus };

/**
 * Longer keys begin with the shorter ones, and the query library matches by prefix: invalidating
 * lists() reaches the lists of all tabs and leaves the details alone.
 */
export const productManageKeys = {
  all: queryScopes.productManage,
  lists: () => [...productManageKeys.all, 'list'] as const,
  // The status here is the one finally asked for, after filter and tab have been weighed.
  list: (tab: ProductManageTab, filters?: ProductFilters, status?: ManagedProductStatus) =>
    [...productManageKeys.lists(), tab, filters, status] as const,
  details: () => [...productManageKeys.all, 'detail'] as const,
  detail: (id: string) => [...productManageKeys.details(), id] as const,
};

/**
 * Only a real boolean true grants anything: a missing value or the string "true" becomes false.
 */
const flag = z.boolean().catch(false);

const managedImageSchema = imageSchema.extend({
  /** Made by us: it can neither be deleted nor become the main picture. */
  isSystemSeeded: flag,
});
export type ManagedProductImage = z.infer<typeof managedImageSchema>;

const colorSchema = z.object({
  colorIdentifier: z.string(),
  displayName: z.string().catch(''),
  hexValue: z.string().catch(''),
  isActive: flag,
  /** Still named, but never to be switched on again. */
  isDeleted: flag,
});
export type ManagedProductColor = z.infer<typeof colorSchema>;

/**
 * A value of the wrong type becomes null instead of failing the product, while a missing one may
 * stay undefined.
 */
const price = z.number().nullish().catch(null);
const permissionsSchema = z.object({
  canChangeStatus: flag,
  canEditPrice: flag,
  canEditTitle: flag,
  canEditDescription: flag,
  canDeleteProduct: flag,
  canToggleColorActive: flag,
  canAppendImages: flag,
  canReorderImages: flag,
  canSetMainCover: flag,
  canDeleteImages: flag,
  /** Bounds hold only above 0. */
  minPrice: price,
  maxPrice: price,
  wholesalePrice: price,
});
export type ManagedProductPermissions = z.infer<typeof permissionsSchema>;

/**
 * The id has no fallback, so an answer without one fails as a whole. Permissions that cannot be
 * read become those of an empty object: no right granted and no bound set.
 */
const managedProductSchema = z.object({
  id: z.string(),
  title: z.string().catch(''),
  description: text,
  price: z.number().catch(0),
  status: z.string().catch(''),
  skuCategory: z.string().catch(''),
  userId: z.string().catch(''),
  ownerName: text,
  ownerUsername: text,
  createdAt: text,
  updatedAt: text,
  colors: listOf(colorSchema).catch([]),
  images: listOf(managedImageSchema).catch([]),
  permissions: permissionsSchema.catch(permissionsSchema.parse({})),
});
export type ManagedProduct = z.infer<typeof managedProductSchema>;

export const fetchManagedProduct = (id: string) =>
  readData(managedProductSchema, apiClient.get(apiPath`/beta-products/${id}`));

/** In its envelope. Everybody who reads the product as its creator shares this one entry. */
export const managedProductQuery = (id: string) =>
  queryOptions({
    queryKey: productManageKeys.detail(id),
    // The envelope is the cached shape, and the selects below unwrap it. Whoever writes to this
    // entry by hand has to keep it.
    queryFn: async () => ({ data: await fetchManagedProduct(id) }),
    retry: retryUnlessGone,
  });

/**
 * A missing id makes a key with an empty string, but the query is then disabled and sends nothing.
 */
export const useManagedProduct = (id: string | null | undefined) =>
  useQuery({
    ...managedProductQuery(id ?? ''),
    select: ({ data }) => data,
    enabled: Boolean(id),
  });

/**
 * Takes the price from the entry that useManagedProduct reads too. A price of 0 stays 0, and a
 * negative or missing one becomes null.
 */
export const useCreatorWholesaleUnitPrice = (id: string | null | undefined, enabled = true) =>
  useQuery({
    ...managedProductQuery(id ?? ''),
    select: ({ data }) => priceOrNull(data.permissions.wholesalePrice),
    enabled: enabled && Boolean(id),
  });

export const canEditProductPrice = (status: string, canEditPrice: boolean) =>
  status === 'LISTED' && canEditPrice;

/**
 * The three known statuses each have a next one, so with the right granted this is false just for
 * a status that the transition table lacks, such as "PAUSED".
 */
export const canTransitionProductStatus = (status: string, canChangeStatus: boolean) =>
  canChangeStatus && getAllowedProductTransitions(status).length > 0;
