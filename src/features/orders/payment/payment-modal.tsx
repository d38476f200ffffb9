import { useLingui } from '@lingui/react';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { ChoiceRow } from '@/components/ui/choice-row';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import type { PaymentMethod } from '@/features/payment/payment-channels';
import { PAYMENT_METHODS } from '@/features/payment/payment-methods';
import { formatAmount } from '@/lib/money';
import { returnPath } from '@/navigation/return-path';

import { usePayCountdown } from './pay-countdown';
import { type PaymentPhase, usePayOrder } from './use-pay-order';

type PaymentModalProps = {
  visible: boolean;
  onClose: () => void;
  orderId: string;
  /** In yuan. */
  totalAmount: number;
  orderNumber: string;
  orderCreateTime: string;
};

/** The sheet in which an order is paid. It closes by itself once the server has told the outcome. */
export function PaymentModal({
  visible,
  onClose,
  orderId,
  totalAmount,
  orderNumber,
  orderCreateTime,
}: PaymentModalProps) {
  const { _ } = useLingui();
  const [method, setMethod] = useState<PaymentMethod>('alipay');
  const { recoverAuthentication } = useAuthActionGate(returnPath('/orders', orderId));
  const { pay, cancel, phase } = usePayOrder(orderId, {
    // The sheet would lie over the sign-in screen.
    onUnauthorized: (error) => recoverAuthentication(error) && onClose(),
  });
  const close = useEffectEvent(onClose);
  useEffect(() => {
    // An effect, because only the change to "done" closes the sheet: opened again, it still has the
    // last phase.
    if (phase === 'done') close();
  }, [phase]);
  const leave = () => {
    cancel();
    onClose();
  };

  const title = _('NaC3zP' /* Pay for order */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      onClose={leave}
      testID="payment-modal"
      visible={visible}
    >
      <SheetHeader closeTestID="payment-modal-close" onClose={leave} title={title} />
      <View className="items-center gap-1 px-panel-inset pt-2 pb-5">
        <PriceText amount={totalAmount} className="text-foreground" size="xl" smallDecimals />
        <Typography align="center" className="text-xs" color="muted">
          {_('S-lC2y' /* Order number */)} {orderNumber}
        </Typography>
        <TimeLeft orderCreateTime={orderCreateTime} />
      </View>
      <View className="mx-panel-inset border-t border-border" />
      <View className="py-2" role="radiogroup">
        {METHODS.map((value) => (
          <ChoiceRow
            key={value}
            label={_(PAYMENT_METHODS[value].name)}
            leading={<PaymentMethodIcon method={value} />}
            onPress={() => setMethod(value)}
            selected={value === method}
            testID={`payment-method-${value}`}
          />
        ))}
      </View>
      <View className="px-panel-inset pt-1 pb-4">
        <PayButton amount={totalAmount} onPress={() => pay(method)} phase={phase} />
      </View>
    </BottomSheet>
  );
}

const METHODS = Object.keys(PAYMENT_METHODS) as PaymentMethod[];

function PaymentMethodIcon({ method }: { method: PaymentMethod }) {
  const { icon, className } = PAYMENT_METHODS[method];
  return (
    <Icon as={icon} className={className} size={24} testID={`payment-method-${method}-icon`} />
  );
}

/** Goes on counting while the sheet closes, or the line would vanish from it on the way down. */
function TimeLeft({ orderCreateTime }: { orderCreateTime: string }) {
  const { _ } = useLingui();
  const countdown = usePayCountdown(orderCreateTime, true);
  if (!countdown) return null;
  return (
    <View className="mt-2 flex-row items-center gap-1">
      <Icon as={ClockIcon} className="text-primary" size={16} />
      <Typography className="text-sm text-primary tabular-nums" weight="medium">
        {_('rZvWIA' /* Pay within {countdown} */, { countdown })}
      </Typography>
    </View>
  );
}

type PayButtonProps = { phase: PaymentPhase; amount: number; onPress: () => void };

function PayButton({ phase, amount, onPress }: PayButtonProps) {
  const { _ } = useLingui();
  const labels: Partial<Record<PaymentPhase, string>> = {
    creating: _('7oJHFR' /* Placing order... */),
    'sdk-pending': _('Uq4ITg' /* Waiting for the payment app */),
    confirming: _('u9OdFI' /* Confirming the payment */),
  };
  const busyLabel = labels[phase];
  return (
    <Button
      accessibilityState={{ busy: busyLabel !== undefined }}
      // A button with a colour of its own fades while it is busy; others turn grey.
      className={cn('bg-primary', busyLabel !== undefined && 'opacity-50!')}
      disabled={busyLabel !== undefined}
      onPress={onPress}
      size="lg"
      testID="payment-modal-pay"
      variant="brand"
    >
      {busyLabel !== undefined && <Spinner size="sm" />}
      <ButtonLabel>
        {busyLabel ?? _('voJGhr' /* Pay ¥{0} */, { 0: formatAmount(amount) })}
      </ButtonLabel>
    </Button>
  );
}
