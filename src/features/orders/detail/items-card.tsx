import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { CopyableNumber } from '@/components/ui/copyable-number';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { Panel } from '@/components/ui/panel';
import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { Typography } from '@/components/ui/typography';
import { paymentMethodName } from '@/features/payment/payment-methods';
import { formatDate, MOMENT } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { formatYuan } from '@/lib/money';

import { ExpandToggle } from '../expand-toggle';
import { OrderCreator } from '../order-creator';
import { QuantityText } from '../quantity-text';
import type { Order, OrderItem } from '../schema';
import { useSpecLine } from '../spec-line';
import { collectDiscountRows, wasPaid } from './order-rules';

type ItemsCardProps = {
  order: Order;
  /** Shows how the price came about, and what is known of the order. */
  isExpanded: boolean;
  onCopyOrderNumber: () => void;
  onToggle: () => void;
};

export function ItemsCard({ order, isExpanded, onCopyOrderNumber, onToggle }: ItemsCardProps) {
  const { _ } = useLingui();
  const { items, totalAmount, orderNumber } = order;
  return (
    <Panel className="gap-4">
      <OrderCreator order={order} />
      {items.map((item) => (
        <DetailItemRow key={item.id} item={item} />
      ))}
      {isExpanded && <PriceBreakdown order={order} />}
      <View>
        <LabelValueRow label={_(totalLabel(order))}>
          <PriceText amount={totalAmount} size="lg" />
        </LabelValueRow>
        {isExpanded && order.payments.length > 0 && <PaymentRecords order={order} />}
      </View>
      {isExpanded && <View className="border-t border-border" />}
      <View className="gap-2">
        <LabelValueRow label={_('S-lC2y' /* Order number */)}>
          <CopyableNumber align="end" className="text-sm" hitSlop={14} onCopy={onCopyOrderNumber}>
            {orderNumber}
          </CopyableNumber>
        </LabelValueRow>
        {isExpanded && <OrderInformation order={order} />}
      </View>
      <ExpandToggle isExpanded={isExpanded} onToggle={onToggle}>
        {isExpanded ? _('FgY4H5' /* Hide order details */) : _('1oUTjN' /* Show order details */)}
      </ExpandToggle>
    </Panel>
  );
}

/** An order that was closed unpaid says nothing of money that was paid. */
function totalLabel(order: Order): string {
  if (order.status === 'PENDING') return 'C4B4p7'; /* Due */
  return wasPaid(order) ? 'Ymr5Ic' /* Total paid */ : 'vDrLYm'; /* Total */
}

function DetailItemRow({ item }: { item: OrderItem }) {
  const { productName, productImage, price, quantity } = item;
  return (
    <ProductRow
      count={<QuantityText>{quantity}</QuantityText>}
      name={productName}
      options={useSpecLine(item)}
      picture={productImage || undefined}
      price={<PriceText amount={String(price)} className="text-foreground" size="sm" />}
    />
  );
}

function PriceBreakdown({ order }: { order: Order }) {
  const { _ } = useLingui();
  const { originalAmount, totalAmount, shippingAmount, discountSnapshot } = order;
  const discounts = useInLanguage(() => collectDiscountRows(discountSnapshot));
  return (
    <View className="gap-2">
      <LabelValueRow label={_('ya1cUK' /* Subtotal */)}>
        {formatYuan(originalAmount ?? totalAmount)}
      </LabelValueRow>
      {discounts.map(({ label, amount }, index) => (
        <View key={index} className="flex-row items-baseline justify-between gap-4">
          <Typography className="shrink" color="muted" numberOfLines={1} type="body-sm">
            {label}
          </Typography>
          <Typography className="text-primary" type="body-sm">
            -{formatYuan(amount)}
          </Typography>
        </View>
      ))}
      <LabelValueRow label={_('TCkmmb' /* Shipping */)}>
        {shippingAmount > 0 ? formatYuan(shippingAmount) : _('hcA9eF' /* Free shipping */)}
      </LabelValueRow>
    </View>
  );
}

function PaymentRecords({ order: { payments } }: { order: Order }) {
  const { _ } = useLingui();
  return (
    <View className="mt-2">
      {/* Points at the total, which these add up to. */}
      <View className="absolute -top-1 right-6 size-2.5 rotate-45 bg-muted-surface" />
      <View className="gap-1.5 rounded-card-tight bg-muted-surface px-3 py-2.5">
        {payments.map(({ id, method, amount }) => (
          <View key={id} className="flex-row justify-between gap-4">
            <Typography className="text-xs">
              {_(paymentMethodName(method) ?? 'AlQ33I' /* Online Payment */)}
            </Typography>
            <Typography className="text-xs">{formatYuan(amount)}</Typography>
          </View>
        ))}
      </View>
    </View>
  );
}

const timeText = (time: string) => formatDate(time, MOMENT) ?? '-';

function OrderInformation({ order }: { order: Order }) {
  const { _ } = useLingui();
  const { orderCreateTime, orderPaidTime, payments } = order;
  const transactionId = payments[0]?.transactionId;
  const times = useInLanguage(() => ({
    created: timeText(orderCreateTime),
    paid: timeText(orderPaidTime),
  }));
  return (
    <>
      <LabelValueRow label={_('zX1PUF' /* Ordered */)}>{times.created}</LabelValueRow>
      {orderPaidTime !== '' && (
        <LabelValueRow label={_('fZsvii' /* Paid at */)}>{times.paid}</LabelValueRow>
      )}
      {!!transactionId && (
        <LabelValueRow label={_('iRmUf1' /* Transaction number */)} selectable>
          {transactionId}
        </LabelValueRow>
      )}
    </>
  );
}
