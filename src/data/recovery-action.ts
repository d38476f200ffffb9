import { parseApiError } from '@/lib/api-errors';

const KINDS = {
  UNAUTHORIZED: 'reauthenticate',
  PRODUCT_NOT_FOUND: 'product-not-found',
  PRODUCT_DELISTED: 'product-delisted',
  NOT_CREATOR: 'open-creator-task',
  TASK_NOT_COMPLETED: 'refresh-creator-task',
  INVALID_TRANSITION: 'refresh-product',
  CREATOR_WHOLESALE_MIN_QTY: 'show-wholesale-minimum',
  ORDER_PRICING_CHANGED: 'reprice',
  COUPON_INVALID: 'refresh-coupons',
  PAYMENT_NOT_REQUIRED: 'verify-no-payment',
  ORDER_EXPIRED: 'refresh-order',
  ORDER_NOT_CANCELLABLE: 'refresh-order',
  ORDER_NOT_CONFIRMABLE: 'refresh-order',
  INTERNAL_ERROR: 'retry',
} as const;

const isKnown = (code: string | null): code is keyof typeof KINDS =>
  code !== null && Object.keys(KINDS).includes(code);

export type CommerceRecoveryAction = {
  kind: (typeof KINDS)[keyof typeof KINDS] | 'unknown';
  /** The server's own; callers show the message in preference to a text of theirs. */
  code: string | null;
  message: string | null;
};

/**
 * What to do after any failure in buying and selling. The server's code alone decides, not the
 * status: a bare 401 or 500 says nothing that could be acted on.
 */
export function getCommerceRecoveryAction(error: unknown): CommerceRecoveryAction {
  const { code, message } = parseApiError(error);
  return { kind: isKnown(code) ? KINDS[code] : 'unknown', code, message };
}
