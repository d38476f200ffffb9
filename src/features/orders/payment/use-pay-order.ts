import { useRef, useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { PAYMENT_NEWS } from '@/data/query-scopes';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { trackViewer } from '@/data/session';
import { type Outdated, refreshQueries } from '@/data/write';
import { paymentChannels, type PaymentMethod } from '@/features/payment/payment-channels';
import { ApiError, readApiFailure } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { holdRestart } from '@/lib/restart-hold';

import { orderKeys } from '../queries';
import {
  classifyPaymentOrderStatus,
  fetchPaymentStatus,
  type PaymentPoll,
  type PaymentPollResult,
  pollPaymentStatus,
  useCreatePayOrder,
} from './pay-order';

export type PaymentPhase = 'idle' | 'creating' | 'sdk-pending' | 'confirming' | 'done';

const logger = getLogger('PAYMENT');

/** Codes of WeChat are shown for longer, so that there is time to take a screenshot. */
const DIAGNOSTIC_MS = 8000;

/**
 * The newest attempt to pay each order. Several screens can begin one, and an older one whose answer
 * comes late must not open a second payment app.
 */
const newestAttempts = new Map<string, symbol>();

/** Runs an attempt, which can ask whether it is still the newest. */
async function attemptToPay(
  orderId: string,
  run: (isNewest: () => boolean) => Promise<void>,
): Promise<void> {
  const attempt = Symbol(orderId);
  newestAttempts.set(orderId, attempt);
  const isNewest = () => newestAttempts.get(orderId) === attempt;
  // An update would otherwise restart the app behind the payment app.
  const releaseRestart = holdRestart();
  try {
    await run(isNewest);
  } finally {
    if (isNewest()) newestAttempts.delete(orderId);
    releaseRestart();
  }
}

/** Pays an order, from the choice of a payment app to the server's word on how it went. */
export function usePayOrder(
  orderId: string,
  { onUnauthorized }: { onUnauthorized?: (error: unknown) => void } = {},
) {
  const [phase, setPhase] = useState<PaymentPhase>('idle');
  const polling = useRef<PaymentPoll>(null);
  /** Whether the buyer has turned away from the payment that is under way. */
  const wasLeft = useRef(false);
  const { mutateAsync: createPayOrder } = useCreatePayOrder();

  const stopPolling = () => {
    polling.current?.abort();
    polling.current = null;
  };

  const payBy = async (method: PaymentMethod, isNewest: () => boolean): Promise<void> => {
    const isSameViewer = trackViewer();
    const enter = (next: PaymentPhase) => {
      if (isNewest()) setPhase(next);
    };
    let hasReturned = false;
    enter('creating');
    const run = async () => {
      const channel = paymentChannels[method];
      if (!channel) {
        throw cannotPay(i18n._('FwpSbU' /* Unsupported payment method: {method} */, { method }));
      }
      const { payData, payDataType } = await createPayOrder({ orderId, method });
      if (!isNewest() || !isSameViewer()) return enter('idle');
      if (typeof payData !== 'string' || !payDataType?.trim()) {
        throw cannotPay(i18n._('zwtIeX' /* The payment couldn't be prepared. Please try again. */));
      }
      enter('sdk-pending');
      const result = await channel.pay({ orderId, payData, payDataType });
      logger.info('channel result', { orderId, status: result.status });
      if (result.status === 'cancelled') {
        showToast(i18n._('OVTDtp' /* Payment cancelled */));
        return enter('idle');
      }
      if (result.status === 'failed') {
        showError(result.reason, result.code?.startsWith('WXP-') ? DIAGNOSTIC_MS : undefined);
        return enter('idle');
      }
      hasReturned = true;
      enter('confirming');
      const poll = pollPaymentStatus(orderId);
      polling.current = poll;
      const outcome = await poll.promise;
      if (polling.current === poll) polling.current = null;
      if (!isSameViewer()) return enter('done');
      await tellOutcome(orderId, outcome);
      // The buyer may have opened the sheet again, for another try.
      enter(outcome.status === 'pending' && wasLeft.current ? 'idle' : 'done');
    };
    const explain = async (error: unknown) => {
      if (isNewest()) polling.current = null;
      logger.error('pay flow error', { orderId, error });
      // Whoever is signed in by now has not paid anything.
      if (!isSameViewer()) return enter('done');
      const isSettled = await tellFailure(orderId, error, onUnauthorized);
      // After a visit to the payment app, the order may be paid, so nobody is asked to pay again.
      if (hasReturned && !isSettled) await refreshQueries([orderKeys.detail(orderId)]);
      enter(hasReturned || isSettled ? 'done' : 'idle');
    };
    await run().catch(explain);
  };

  const pay = (method: PaymentMethod): Promise<void> => {
    stopPolling();
    wasLeft.current = false;
    logger.info('pay flow start', { orderId, method });
    return attemptToPay(orderId, (isNewest) => payBy(method, isNewest));
  };

  const cancel = () => {
    logger.info('pay flow cancelled by user', { orderId, phase });
    stopPolling();
    wasLeft.current = true;
    setPhase('idle');
  };

  return { pay, cancel, phase };
}

/** The order and the lists that it stands in. Nobody waits for their counts and for the others. */
function refreshOrder(orderId: string, others: Outdated[] = []): Promise<void> {
  void refreshQueries([orderKeys.statsRoot(), ...others]);
  return refreshQueries([orderKeys.detail(orderId), orderKeys.lists()]);
}

async function tellOutcome(orderId: string, outcome: PaymentPollResult): Promise<void> {
  if (outcome.status === 'paid') {
    // Money that came too late goes back at once.
    const isReturned = outcome.orderStatus === 'REFUNDED';
    showToast(
      isReturned
        ? i18n._('UgyRXQ' /* The money has been returned */)
        : i18n._('6jSmWg' /* Payment successful */),
    );
    return refreshOrder(orderId, PAYMENT_NEWS);
  }
  // The tick of a success would say that the money has arrived.
  showToast({ text: unpaidText(outcome), preset: 'info' });
  return refreshQueries([orderKeys.detail(orderId)]);
}

function unpaidText(outcome: PaymentPollResult): string {
  if (outcome.status === 'closed') return i18n._('M7LAZf' /* This order is closed */);
  if (outcome.status === 'unknown')
    return i18n._('YirtV-' /* Order status: {0} */, { 0: outcome.orderStatus });
  return i18n._('2UrKKc' /* Confirming payment result. Pull down to refresh later. */);
}

/** True when the failure has told how the order stands, so that there is nothing left to pay. */
async function tellFailure(
  orderId: string,
  error: unknown,
  onUnauthorized?: (error: unknown) => void,
): Promise<boolean> {
  const { kind, message } = getCommerceRecoveryAction(error);
  switch (kind) {
    case 'reauthenticate':
      if (onUnauthorized) onUnauthorized(error);
      else showError(message ?? i18n._('cAtGgd' /* Please sign in again */));
      return false;
    case 'refresh-order':
      showError(message ?? i18n._('JSLYcK' /* The order has changed. Please check it again. */));
      await refreshOrder(orderId);
      return true;
    case 'verify-no-payment':
      await verifyNoPayment(orderId);
      return true;
    default: {
      showError(message ?? ownTextOf(error));
      return false;
    }
  }
}

/** A failure of ours, with a text for the user. */
const cannotPay = (text: string) => Object.assign(new Error(text), { code: 'CANNOT_PAY' });

/** For a failure that the server has no words for. */
function ownTextOf(error: unknown): string {
  if (error instanceof ApiError) return error.message;
  const { code, message } = readApiFailure(error);
  // What the phone says of a lost connection is in English, and differs from phone to phone.
  if (code === null) return i18n._('8iX3IM' /* Network error. Please check your connection. */);
  return message ?? i18n._('CwqEfV' /* Payment flow error */);
}

/** The server says that nothing is to be paid: because that has been done, or costs nothing. */
async function verifyNoPayment(orderId: string): Promise<void> {
  try {
    const { status } = await fetchPaymentStatus(orderId);
    await refreshOrder(orderId, PAYMENT_NEWS);
    const isRefund = status === 'REFUNDED' || status === 'PARTIAL_REFUNDED';
    if (classifyPaymentOrderStatus(status) === 'paid' && !isRefund) {
      showToast(i18n._('3t928p' /* Order confirmed */));
      return;
    }
  } catch (error) {
    logger.error('verify no-payment order failed', { orderId, error });
  }
  showError(i18n._('ijuLih' /* Payment isn't confirmed yet. Check the order later. */));
}
