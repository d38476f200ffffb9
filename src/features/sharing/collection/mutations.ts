import { z } from 'zod';

import { readData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { getLogger } from '@/lib/logger';

export const SHARE_COLLECTION_MAX_ITEMS = 50;

const shareCollectionSchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  shareUrl: z.url({ protocol: /^https?$/ }),
  itemCount: z.number(),
});
/** A selection of a cart, as it was when its owner shared it. */
export type ShareCollection = z.infer<typeof shareCollectionSchema>;

export const COLLECTION_TITLE_MAX_LENGTH = 20;

export const cartShareKeys = {
  all: ['cart-share'] as const,
  details: () => ['cart-share', 'detail'] as const,
  detail: (id: string) => ['cart-share', 'detail', id] as const,
};

const logTo = getLogger('CART_SHARE').error;

type NewCollection = { items: { skuId: string; quantity: number }[] };

export const useCreateShareCollection = () =>
  useWrite({
    repeatable: false,
    send: (collection: NewCollection): Promise<ShareCollection> =>
      readData(
        shareCollectionSchema,
        apiClient.post('/cart/share-collections', { body: collection }),
      ),
    failureLog: 'Create share collection failed',
    logTo,
  });

type NewTitle = { id: string; title: string };

export const collectionPath = (id: string) => apiPath`/cart/share-collections/${id}`;

/** One after the other for each collection, so that the newest title is the last one sent. */
export const useUpdateShareCollectionTitle = () =>
  useWrite({
    subject: ({ id }: NewTitle) => `share collection ${id}`,
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: ({ id, title }) =>
      readData(z.unknown(), apiClient.patch(collectionPath(id), { body: { title } })),
    outdates: ({ id }) => [cartShareKeys.detail(id)],
    failureLog: 'Update share collection title failed',
    logTo,
  });
