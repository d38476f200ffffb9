import { z } from 'zod';

import { PAYMENT_NEWS, queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { refreshQueries, useWrite } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { apiClient } from '@/lib/api-client';
import {
  executeIdempotentRequest,
  readAttempt,
  shouldRetainAfterError,
  stableSerialize,
} from '@/lib/idempotent-request';

import { readOrderStatus } from './order-status';
import { type CreateOrderInput, createOrderInputSchema, getCheckoutContextKey } from './schema';

const createdOrderSchema = z.looseObject({
  orderId: z.string().min(1),
  /** "PAY", or "ORDER_CONFIRMED" when there is nothing to pay. */
  nextAction: z.string().catch(''),
});
export type CreatedOrder = z.infer<typeof createdOrderSchema>;

/** One for all ways to buy. */
const SCOPE = 'checkout.create-order';

const postOrder = (input: CreateOrderInput): Promise<CreatedOrder> =>
  // An answer that names no order counts as lost, so it is checked before the key is given up.
  executeIdempotentRequest(SCOPE, input, (key) =>
    readData(
      createdOrderSchema,
      apiClient.post('/orders', { body: input, headers: { 'Idempotency-Key': key } }),
    ),
  );

/**
 * The server may have made an order whose answer was lost. Its price has changed since, if only
 * because the order took the coupon, so the next press has another body and another key. To get
 * that order and not a second one, the first body is sent again until the server refuses it.
 */
async function createOrder(input: CreateOrderInput): Promise<CreatedOrder> {
  const open = createOrderInputSchema.safeParse(readAttempt(SCOPE)?.identity).data;
  const isSamePurchase = open && getCheckoutContextKey(open) === getCheckoutContextKey(input);
  if (!isSamePurchase) return postOrder(input);
  try {
    const found = await postOrder(open);
    if (!(await isDealtWith(found))) return found;
  } catch (error) {
    const isSameBody = stableSerialize(open) === stableSerialize(input);
    if (isSameBody || shouldRetainAfterError(error)) throw error;
  }
  return postOrder(input);
}

/**
 * Whether the buyer has found the order by other ways and paid or cancelled it, or it is too late to
 * pay. Who presses "buy" after that wants another one.
 */
async function isDealtWith({ orderId, nextAction }: CreatedOrder): Promise<boolean> {
  const status = await readOrderStatus(orderId);
  return status === 'CLOSED' || (nextAction === 'PAY' && status !== null && status !== 'PENDING');
}

export const CREATE_ORDER_KEY = ['checkout', 'create-order'];

export const useCreateOrder = () =>
  useWrite({
    mutationKey: CREATE_ORDER_KEY,
    failureLog: 'Create order failed',
    send: async (input: CreateOrderInput) => {
      const order = await createOrder(input);
      if (order.nextAction === 'ORDER_CONFIRMED') void refreshQueries(PAYMENT_NEWS);
      return order;
    },
    outdates: () => [
      queryScopes.orderLists,
      queryScopes.orderStats,
      queryScopes.cart,
      productKeys.details(),
      productKeys.promoPreviewAll(),
    ],
  });

/** The order's page opens its payment sheet by itself when there is something to pay. */
export const getCreatedOrderRouteParams = ({ orderId, nextAction }: CreatedOrder) => ({
  id: orderId,
  ...(nextAction === 'PAY' && { showPay: '1' }),
});
