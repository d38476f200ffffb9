import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { count, listOf, text } from '@/data/schema-parts';
import { cartShareKeys, collectionPath } from '@/features/sharing/collection/mutations';
import { apiClient } from '@/lib/api-client';
import { isApiErrorCode } from '@/lib/api-errors';
import { mayTryAgain } from '@/lib/query-client';

const words = z.string().catch('');

const shareItemSchema = z.object({
  skuId: z.string(),
  quantity: z.int().min(1),
  /** Null when it is gone, and so is the SKU. */
  product: z.object({ id: z.string(), title: words, coverImage: text }).nullish(),
  sku: z
    .object({
      color: words,
      size: words,
      material: words,
      price: z.number(),
      isAvailable: z.boolean(),
    })
    .nullish(),
  /** Only an outright null says that nothing speaks against it. */
  invalidReason: text,
});
export type ShareItem = z.infer<typeof shareItemSchema>;

const collectionSchema = z.object({
  title: words,
  owner: z.object({ name: words, image: text }),
  summary: z.object({ itemCount: count }),
  items: listOf(shareItemSchema),
});
export type ShareCollectionDetail = z.infer<typeof collectionSchema>;

export const isShareItemValid = ({ product, sku, invalidReason }: ShareItem): boolean =>
  Boolean(product && sku?.isAvailable) && invalidReason === null;

export const isGone = (error: unknown) => isApiErrorCode(error, 'SHARE_COLLECTION_NOT_FOUND');

/** What somebody shared of their cart, also for guests. */
export const useShareCollection = (id = '') =>
  useQuery({
    queryKey: cartShareKeys.detail(id),
    queryFn: ({ signal }) =>
      readData(collectionSchema, apiClient.get(collectionPath(id), { signal })),
    retry: (failures, error) => mayTryAgain(failures, error) && !isGone(error),
    enabled: id !== '',
  });
