import { useLingui } from '@lingui/react';

import { OrderActionButton } from '../order-action-button';
import { PayLabel } from '../payment/pay-countdown';
import type { Order } from '../schema';

type BottomActionsProps = {
  order: Order;
  onCancel: () => void;
  onPay: () => void;
  onRemindShip: () => void;
  onConfirm: () => void;
  onBuyAgain: () => void;
};

/** What the status of an order allows its buyer. */
export function BottomActions({
  order: { status, orderCreateTime },
  onCancel,
  onPay,
  onRemindShip,
  onConfirm,
  onBuyAgain,
}: BottomActionsProps) {
  const { _ } = useLingui();
  switch (status) {
    case 'PENDING':
      return (
        <>
          <OrderActionButton onPress={onCancel} testID="order-detail-cancel">
            {_('gD-njq' /* Cancel order */)}
          </OrderActionButton>
          <OrderActionButton onPress={onPay} testID="order-detail-pay" variant="default">
            <PayLabel orderCreateTime={orderCreateTime} />
          </OrderActionButton>
        </>
      );
    case 'PAID':
    case 'PROCESSING':
      return (
        <OrderActionButton onPress={onRemindShip} testID="order-detail-remind-ship">
          {_('lgy_DU' /* Ask about shipping */)}
        </OrderActionButton>
      );
    case 'SHIPPED':
      return (
        <OrderActionButton onPress={onConfirm} testID="order-detail-confirm" variant="default">
          {_('ncopMC' /* Confirm receipt */)}
        </OrderActionButton>
      );
    case 'RECEIVED':
    case 'CLOSED':
    case 'REFUNDED':
    case 'PARTIAL_REFUNDED':
      return (
        <OrderActionButton
          onPress={onBuyAgain}
          testID="order-detail-buy-again"
          variant={status.endsWith('REFUNDED') ? 'default' : 'outline'}
        >
          {_('tGNxRH' /* Buy again */)}
        </OrderActionButton>
      );
    default:
      return null;
  }
}
