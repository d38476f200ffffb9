import { showError, showToast } from '@/components/ui/toast';
import { queryScopes } from '@/data/query-scopes';
import { refreshQueries, useWrite } from '@/data/write';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { productKeys } from '@/features/product/data/queries';
import { i18n } from '@/lib/i18n/i18n';
import { useOneRunEach } from '@/lib/one-run';

import { changeOrder, readOrderStatus } from './api';
import { orderKeys } from './queries';

export type OrderMutationKind = 'cancel' | 'confirm';

/** Everything that shows an order or counts it. */
const placesOf = (orderId: string) => [
  orderKeys.lists(),
  orderKeys.detail(orderId),
  orderKeys.statsRoot(),
];

const REACHED = { cancel: 'CLOSED', confirm: 'RECEIVED' };

const useOrderChange = (kind: OrderMutationKind) =>
  useWrite({
    mutationKey: [...orderKeys.all, kind],
    failureLog: kind === 'cancel' ? 'Cancel order failed' : 'Confirm order failed',
    logDetails: (orderId) => ({ orderId }),
    subject: (orderId: string) => `order ${orderId}`,
    repeatable: false,
    // The answer may be lost, or the refusal be due to an earlier press whose answer was.
    send: (orderId) =>
      changeOrder(orderId, kind).catch(async (error) => {
        if ((await readOrderStatus(orderId)) !== REACHED[kind]) throw error;
      }),
    outdates: (orderId) => [
      ...placesOf(orderId),
      // A cancelled order gives back its coupon and its pieces of a sale.
      ...(kind === 'cancel' ? [queryScopes.checkout, productKeys.promoPreviewAll()] : []),
    ],
    waitsForReads: true,
    onError: (error, orderId) =>
      getCommerceRecoveryAction(error).kind === 'refresh-order' &&
      refreshQueries(placesOf(orderId)),
  });

/** @later */
export const useCancelOrder = () => useOrderChange('cancel');
/** @later */
export const useConfirmOrder = () => useOrderChange('confirm');

/** What became of a refused change, in the language of the moment. */
export function getOrderMutationFailure(kind: OrderMutationKind, failure: unknown) {
  const action = getCommerceRecoveryAction(failure);
  const hasChanged = action.kind === 'refresh-order';
  const texts = {
    cancel: hasChanged
      ? i18n._('Pu-pqX' /* The order has changed and can't be cancelled now */)
      : i18n._('Psaw7b' /* Couldn't cancel the order. Please try again. */),
    confirm: hasChanged
      ? i18n._('2DIubf' /* The order has changed and can't be confirmed now */)
      : i18n._('M4eTnA' /* Couldn't confirm receipt. Please try again. */),
  };
  return { action, message: (hasChanged && action.message) || texts[kind] };
}

/** Changes an order and says how that went. `onEnd` closes the question that came first. */
export function useOrderAction(kind: OrderMutationKind, returnPath: string) {
  const { mutateAsync, isPending } = useOrderChange(kind);
  const presentFailure = useOrderMutationFailurePresenter(returnPath);
  const run = useOneRunEach((orderId, onEnd?: () => void) =>
    mutateAsync(orderId).then(
      () => {
        onEnd?.();
        showToast(
          kind === 'cancel'
            ? i18n._('7OfFKE' /* Order cancelled */)
            : i18n._('e0zJf0' /* Receipt confirmed */),
        );
      },
      (error) => {
        onEnd?.();
        presentFailure(kind, error);
      },
    ),
  );
  return { run, isPending };
}

/** Says why a change failed, or sends the user to sign in and back to `returnPath`. */
export function useOrderMutationFailurePresenter(returnPath: string) {
  const { recoverAuthentication } = useAuthActionGate(returnPath);
  return (kind: OrderMutationKind, failure: unknown) => {
    if (recoverAuthentication(failure)) return;
    showError(getOrderMutationFailure(kind, failure).message);
  };
}
