import { z } from 'zod';

import { makeOnce, newerOf } from '@/data/make-once';
import { readData } from '@/data/read-data';
import { newestOwnProducts } from '@/features/product/managed/queries';
import { apiClient } from '@/lib/api-client';
import { ONE_DAY_MS } from '@/lib/idempotent-request';

export type ProductImage = {
  assetId: string;
  imageType: 'PATTERN' | 'FLAT' | 'MODEL' | 'FULLSCREEN_MODEL' | 'FACTORY';
  side: string;
  colorIdentifier?: string | null;
  isMain?: boolean;
};

type NewProduct = {
  skuCategory: string;
  printComboKey: string;
  images: ProductImage[];
  title: string;
};

const answerSchema = z.looseObject({ productId: z.string().min(1) });

/**
 * Creates a product of uploaded files, and gives its id. They have new names each time, so a second
 * try is recognised by the design.
 */
export async function sendProduct(product: NewProduct, design: unknown): Promise<string> {
  const { id } = await makeOnce({
    subject: 'product',
    content: design,
    maxAgeMs: ONE_DAY_MS,
    send: async () => {
      const answer = apiClient.post('/beta-products/print-on-demand', { body: product });
      return { id: (await readData(answerSchema, answer)).productId };
    },
    place: newestOwnProducts,
    alike: ({ data }) => data,
    answerWith: (made, { data }) =>
      newerOf(made, data).findLast(({ title }) => title === product.title),
  });
  return id;
}
