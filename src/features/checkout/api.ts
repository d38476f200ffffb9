import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';

import {
  type CheckoutPreviewInput,
  checkoutPreviewSchema,
  type CreateOrderInput,
  getCheckoutContextKey,
  type ResolvedCheckoutPreview,
} from './schema';

export async function fetchCheckoutPreview(
  input: CheckoutPreviewInput,
  signal?: AbortSignal,
): Promise<ResolvedCheckoutPreview> {
  const answer = apiClient.post('/checkout/preview', { body: input, signal });
  const preview = await readData(checkoutPreviewSchema, answer);
  return { preview, input, contextKey: getCheckoutContextKey(input) };
}

const createdOrderSchema = z.looseObject({
  orderId: z.string().min(1),
  /** "PAY", or "ORDER_CONFIRMED" when there is nothing to pay. */
  nextAction: z.string().catch(''),
});
export type CreatedOrder = z.infer<typeof createdOrderSchema>;

/** With the same key, the server takes it for the same order. */
export const postOrder = (input: CreateOrderInput, idempotencyKey: string): Promise<CreatedOrder> =>
  readData(
    createdOrderSchema,
    apiClient.post('/orders', { body: input, headers: { 'Idempotency-Key': idempotencyKey } }),
  );
