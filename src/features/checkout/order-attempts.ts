import { useLingui } from '@lingui/react';
import { useIsMutating } from '@tanstack/react-query';
import { useRef } from 'react';

import { confirm, showAlert } from '@/components/ui/alert-dialog';
import { showError } from '@/components/ui/toast';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { trackViewer } from '@/data/session';
import { refreshQueries } from '@/data/write';
import { addressKeys } from '@/features/address/queries';
import { productKeys } from '@/features/product/data/queries';
import { i18n } from '@/lib/i18n/i18n';
import { formatAmount, formatYuan } from '@/lib/money';
import { queryClient } from '@/lib/query-client';

import type { CreatedOrder } from './api';
import { CREATE_ORDER_KEY, useCreateOrder } from './mutations';
import { checkoutKeys, checkoutPreview } from './queries';
import {
  blockingWarning,
  type CheckoutPreview,
  type CheckoutPreviewInput,
  type CreateOrderInput,
  getCheckoutSubmissionInput,
} from './schema';

export type OrderCallbacks = {
  onCreated: (order: CreatedOrder) => void;
  onUnauthorized?: (error: unknown) => void;
  /** Lets the buyer change the lines. */
  onAdjustItems?: () => void;
};

type Attempt = {
  input: CheckoutPreviewInput;
  body: CreateOrderInput;
  /** The price that goes with the body. */
  preview: CheckoutPreview;
  /** Whether the buyer still stands before this purchase, and can be asked about it. */
  isCurrent: () => boolean;
  /** Whether another choice has taken its place. Then nothing more is said about it. */
  isReplaced?: () => boolean;
};

/** In place of the words for a price that has changed. */
type Question = { title: string; label: string };

/** Sends orders, and turns each refusal into the next step. */
export function useOrderAttempts({
  source,
  onCreated,
  onUnauthorized,
  onAdjustItems,
}: OrderCallbacks & { source?: string }) {
  const { _ } = useLingui();
  const { mutateAsync: createOrder } = useCreateOrder();
  // Counts orders of all screens: a buyer who has left may come back while one is still on its way.
  const isSubmitting = useIsMutating({ mutationKey: CREATE_ORDER_KEY }) > 0;
  const lastRun = useRef(0);

  const run = async (attempt: Attempt): Promise<void> => {
    const isBusy = queryClient.isMutating({ mutationKey: CREATE_ORDER_KEY }) > 0;
    if (isBusy || !attempt.isCurrent()) return;
    lastRun.current += 1;
    const isSameViewer = trackViewer();
    let order: CreatedOrder;
    try {
      order = await createOrder(attempt.body);
    } catch (error) {
      if (!isSameViewer() || attempt.isReplaced?.()) return;
      if (attempt.isCurrent()) await recover(attempt, error);
      else showError(textOf(error));
      return;
    }
    if (isSameViewer()) onCreated(order);
  };

  const recover = async (attempt: Attempt, error: unknown): Promise<void> => {
    const { kind, code, message } = getCommerceRecoveryAction(error);
    switch (kind) {
      case 'reprice':
        return offerNewPrice(attempt, message);
      case 'refresh-coupons':
        await fetchNewPrice(attempt.input).catch(() => {});
        if (attempt.isCurrent()) {
          showError(message ?? _('TDtNLD' /* This coupon is no longer valid */));
        }
        return;
      case 'show-wholesale-minimum':
        await fetchNewPrice(attempt.input).catch(() => {});
        if (attempt.isCurrent()) explainMinimum(message);
        return;
      case 'reauthenticate':
        return onUnauthorized?.(error);
      default:
        // The address or a product may be gone since, and is then no longer offered here.
        if (code) void refreshQueries([addressKeys.all, checkoutKeys.all, productKeys.details()]);
        showError(textOf(error));
    }
  };

  const offerNewPrice = async (attempt: Attempt, refusal: string | null): Promise<void> => {
    const failure = _('SdQ8XE' /* The price couldn't be loaded */);
    let refreshed;
    try {
      refreshed = await fetchNewPrice(attempt.input);
    } catch (error) {
      if (attempt.isCurrent()) showError(getCommerceRecoveryAction(error).message ?? failure);
      return;
    }
    if (!attempt.isCurrent()) return;
    const { preview } = refreshed;
    const body = getCheckoutSubmissionInput({
      currentPreviewInput: attempt.input,
      resolvedPreview: refreshed,
      isPreviewFetching: false,
      source,
    });
    const warning = blockingWarning(preview);
    if (warning || !body) return showError(warning?.message || refusal || failure);
    askToOrder({ ...attempt, body, preview }, buildRepricingDisclosure(attempt.preview, preview));
  };

  /** For a price that is not the one that the buyer has seen. */
  const askToOrder = (attempt: Attempt, disclosure: string, question?: Question): void => {
    const runsBefore = lastRun.current;
    // The pages that show it.
    void refreshQueries([productKeys.details(), productKeys.promoPreviewAll()]);
    confirm({
      title: _('_B6ckZ' /* The price has changed */),
      label: _('NYj0uR' /* Order at the new price */),
      ...question,
      message: disclosure,
      onConfirm: () => {
        if (lastRun.current === runsBefore) void run(attempt);
      },
    });
  };

  const explainMinimum = (message: string | null) =>
    showAlert({
      title: _('PFYda5' /* Below the wholesale minimum */),
      message: message ?? _('6b2iqO' /* The combined quantity has not reached the minimum */),
      actions: onAdjustItems
        ? [
            { label: _('hBWsL-' /* Not now */), style: 'cancel' },
            { label: _('rknHlk' /* Adjust items */), onPress: onAdjustItems },
          ]
        : [{ label: _('WD_rSb' /* Got it */), style: 'cancel' }],
    });

  return { run, askToOrder, isSubmitting };
}

const textOf = (error: unknown): string =>
  getCommerceRecoveryAction(error).message ??
  i18n._('_70GiS' /* Something went wrong with the order */);

/** The screens that show this price follow. */
export const fetchNewPrice = (input: CheckoutPreviewInput) =>
  queryClient.fetchQuery({ ...checkoutPreview(input), staleTime: 0 });

function buildRepricingDisclosure(submitted: CheckoutPreview, refreshed: CheckoutPreview): string {
  return i18n._('zOXnwd' /* The total goes from ¥{0} to ¥{1} … */, {
    0: formatAmount(submitted.total),
    1: formatAmount(refreshed.total),
    submittedDiscounts: wordDiscounts(submitted),
    refreshedDiscounts: wordDiscounts(refreshed),
  });
}

const wordDiscounts = ({ discounts }: CheckoutPreview): string =>
  discounts
    .map(({ label, amount }) => `${label} -\u2060${formatYuan(amount)}`)
    .join(i18n._('HR9H3x' /* ,  */)) || i18n._('ydHN32' /* none */);
