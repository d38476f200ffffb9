import { z } from 'zod';

import { readData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';

export const SHARE_COLLECTION_MAX_ITEMS = 50;

const shareCollectionSchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  shareUrl: z.url({ protocol: /^https?$/ }),
  itemCount: z.number(),
});
/** A selection of a cart, as it was when its owner shared it. */
export type ShareCollection = z.infer<typeof shareCollectionSchema>;

type NewCollection = { items: { skuId: string; quantity: number }[] };

export const useCreateShareCollection = () =>
  useWrite({
    send: (collection: NewCollection): Promise<ShareCollection> =>
      readData(
        shareCollectionSchema,
        apiClient.post('/cart/share-collections', { body: collection }),
      ),
  });
