import { PAYMENT_NEWS, queryScopes } from '@/data/query-scopes';
import { trackViewer } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { readOrderStatus } from '@/features/orders/api';
import { productKeys } from '@/features/product/data/queries';
import {
  executeIdempotentRequest,
  readAttempt,
  shouldRetainAfterError,
  stableSerialize,
} from '@/lib/idempotent-request';

import { type CreatedOrder, postOrder } from './api';
import { type CreateOrderInput, createOrderInputSchema, getCheckoutContextKey } from './schema';

/** One for all ways to buy. */
const SCOPE = 'checkout.create-order';

// An answer that names no order counts as lost: it fails before the key is given up.
const postOnce = (input: CreateOrderInput): Promise<CreatedOrder> =>
  executeIdempotentRequest(SCOPE, input, (key) => postOrder(input, key));

/**
 * The server may have made an order whose answer was lost. Its price has changed since, if only
 * because the order took the coupon, so the next press has another body and another key. To get
 * that order and not a second one, the first body is sent again until the server refuses it.
 */
async function createOrder(input: CreateOrderInput): Promise<CreatedOrder> {
  const open = createOrderInputSchema.safeParse(readAttempt(SCOPE)?.identity).data;
  const isSamePurchase = open && getCheckoutContextKey(open) === getCheckoutContextKey(input);
  if (!isSamePurchase) return postOnce(input);
  const isSameViewer = trackViewer();
  try {
    // The key is given up only at the end: the app may end, or its user change, before that.
    const found = await executeIdempotentRequest(SCOPE, open, async (key) => {
      const order = await postOrder(open, key);
      const isOver = await isDealtWith(order);
      if (!isSameViewer()) throw new Error('The account has changed');
      return isOver ? null : order;
    });
    if (found) return found;
  } catch (error) {
    const isSameBody = stableSerialize(open) === stableSerialize(input);
    if (isSameBody || shouldRetainAfterError(error) || !isSameViewer()) throw error;
  }
  return postOnce(input);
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
    repeatable: 'change',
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
