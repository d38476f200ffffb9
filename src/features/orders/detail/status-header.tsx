import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { TitleBar } from '@/components/ui/title-bar';
import { Typography } from '@/components/ui/typography';
import { useGoBack } from '@/navigation/go-back';

import { usePayCountdown } from '../payment/pay-countdown';
import type { Order } from '../schema';
import { getStatusColor, getStatusLabel } from '../statuses';

const DETAIL_STATUS_HINT = new Map([
  ['PENDING', 'xIEmq2' /* We start making it once it's paid */],
  ['PAID', 'jG1PxB' /* Payment received. We'll start making it soon. */],
  ['PROCESSING', '0-EhZg' /* Your product is being printed. Please be patient. */],
  ['SHIPPED', '0ObZMu' /* Your order has shipped. Please check for delivery. */],
  ['RECEIVED', 'zdV4b4' /* We hope you like it */],
  ['CLOSED', 'ZCu19S' /* This order was cancelled */],
  ['REFUNDED', 'UgyRXQ' /* The money has been returned */],
  [
    'PARTIAL_REFUNDED',
    'CxyS4m' /* This order has been partially refunded. Please check refund details. */,
  ],
]);

function hintOf({ status, totalAmount }: Order): string {
  if (status === 'PAID' && totalAmount === 0) {
    return '52yC6n'; /* Order confirmed. Waiting for the factory to schedule production. */
  }
  return DETAIL_STATUS_HINT.get(status) ?? 'ABVOH5'; /* Order status updated. Refresh to view. */
}

export function StatusHeader({ order }: { order: Order }) {
  const { _ } = useLingui();
  const { status } = order;
  const title = status === 'PAID' ? 'rkt4N5' /* Waiting for production */ : getStatusLabel(status);
  return (
    <View className="pb-2">
      <TitleBar
        onBack={useGoBack()}
        title={_(title)}
        titleClassName={`text-lg ${getStatusColor(status)}`}
      />
      <StatusLine order={order} />
    </View>
  );
}

/**
 * The time that is left to pay, or what happens next. A component of its own, because it renders each
 * second.
 */
function StatusLine({ order }: { order: Order }) {
  const { _ } = useLingui();
  const countdown = usePayCountdown(order.orderCreateTime, order.status === 'PENDING');
  return (
    <Typography align="center" className="px-8 text-xs tabular-nums" color="muted">
      {countdown ? (
        <>
          {_('VAC2dd' /* Pay within */)}{' '}
          <Typography className="text-xs text-primary tabular-nums" weight="semibold">
            {countdown}
          </Typography>{' '}
          {_('ZGep1Q' /* to keep this order */)}
        </>
      ) : (
        _(hintOf(order))
      )}
    </Typography>
  );
}
