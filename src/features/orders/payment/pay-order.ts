import { z } from 'zod';

import { checkData, INVALID_RESPONSE } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiClient, ApiError } from '@/lib/api-client';
import { isApiErrorCode, parseApiError } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { executeIdempotentRequest } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';

import type { PaymentMethod } from '@/features/payment/payment-channels';

const logger = getLogger('PAYMENT');

const payOrderDataSchema = z.object({
  orderId: z.string(),
  paymentId: z.string(),
  payOrderId: z.string().nullish(),
  /** For the payment app, which takes a text. */
  payData: z.unknown().optional(),
  payDataType: z.string().nullish(),
  wayCode: z.string(),
});
const payOrderResponseSchema = z.object({ success: z.boolean(), data: payOrderDataSchema });
export type PayOrderData = z.infer<typeof payOrderDataSchema>;

const payPath = (orderId: string) => apiPath`/orders/${orderId}/pay`;

type PaymentAttempt = { orderId: string; method: PaymentMethod };

/**
 * Asks for something to pay. As long as nobody knows what became of an attempt, the next one with the
 * same method sends the same key, and the server knows it again.
 */
export const useCreatePayOrder = () =>
  useWrite({
    mutationKey: ['payment', 'create-pay-order'],
    // An order has only one open payment: an older request that came last would close the newer one.
    subject: ({ orderId }: PaymentAttempt) => `payment of ${orderId}`,
    repeatable: 'change',
    send: async ({ orderId, method }): Promise<PayOrderData> => {
      const body = { paymentMethod: method, platform: 'app' };
      const answer = await executeIdempotentRequest(
        `payment.create-pay-order.${orderId}`,
        { orderId, ...body },
        (key) => apiClient.post(payPath(orderId), { body, headers: { 'Idempotency-Key': key } }),
      );
      // Checked after the key is given up: with the same key, the next attempt would get the same
      // unusable answer.
      return checkData(payOrderResponseSchema, answer).data;
    },
  });

const paymentStatusResponseSchema = z.object({
  success: z.boolean(),
  data: z.object({ orderId: z.string(), status: z.string() }),
});
export type PaymentStatusData = z.infer<typeof paymentStatusResponseSchema>['data'];

export async function fetchPaymentStatus(orderId: string): Promise<PaymentStatusData> {
  try {
    const answer = await apiClient.get(apiPath`/orders/${orderId}/status`);
    return checkData(paymentStatusResponseSchema, answer).data;
  } catch (error) {
    if (!isMissingRoute(error)) throw error;
    const answer = await apiClient.get('/payment/status', { params: { orderId } });
    return checkData(paymentStatusResponseSchema, answer).data;
  }
}

/** Older servers have another route. An order that does not exist comes with a code. */
const isMissingRoute = (error: unknown) =>
  error instanceof ApiError &&
  [404, 405].includes(error.status) &&
  parseApiError(error).code === null;

export type PaymentPollResult =
  { status: 'pending' } | { status: 'paid' | 'closed' | 'unknown'; orderStatus: string };

const PAID = ['PAID', 'PARTIAL_REFUNDED', 'REFUNDED', 'PROCESSING', 'SHIPPED', 'RECEIVED'];

export function classifyPaymentOrderStatus(status: string): PaymentPollResult['status'] {
  if (PAID.includes(status)) return 'paid';
  if (status === 'PENDING') return 'pending';
  return status === 'CLOSED' ? 'closed' : 'unknown';
}

/** Whether asking again may help. */
export function isTransientPaymentStatusError(error: unknown): boolean {
  if (!(error instanceof ApiError)) return !isApiErrorCode(error, INVALID_RESPONSE);
  const { code } = parseApiError(error);
  if (code !== null) return code === 'INTERNAL_ERROR';
  return error.status === 408 || error.status === 429 || error.status >= 500;
}

const DELAYS_MS = [0, 500, 1000, 1500, 2000, 3000];

export type PaymentPoll = { promise: Promise<PaymentPollResult>; abort: () => void };

/** Asks for a while what has become of a payment, which the server may learn a little later. */
export function pollPaymentStatus(orderId: string): PaymentPoll {
  let isAborted = false;
  const run = async (): Promise<PaymentPollResult> => {
    for (const [index, delay] of DELAYS_MS.entries()) {
      if (isAborted) break;
      if (delay > 0) await pause(delay);
      if (isAborted) break;
      const attempt = index + 1;
      try {
        const { status } = await fetchPaymentStatus(orderId);
        logger.debug('poll status', { orderId, attempt, status });
        const outcome = classifyPaymentOrderStatus(status);
        if (outcome !== 'pending') return { status: outcome, orderStatus: status };
      } catch (error) {
        const isTransient = isTransientPaymentStatusError(error);
        const what = isTransient ? 'poll status error (continuing)' : 'poll status terminal error';
        logger.warn(what, { orderId, attempt, error });
        if (!isTransient) throw error;
      }
    }
    return { status: 'pending' };
  };
  return {
    promise: run(),
    abort: () => {
      isAborted = true;
    },
  };
}
