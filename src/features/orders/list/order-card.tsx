/*
 * Draws one order of a list as a pressable card, and a placeholder in the same frame. The card and
 * its product rows share one handler that opens the order's page, while the row with the order
 * number copies that number instead. The status decides which buttons stand at the bottom.
 * Cancelling, confirming and paying go up to the parent through callbacks, and buying again
 * navigates from here. No order is changed or kept in this code.
 */
import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { Skeleton } from '@/components/ui/skeleton';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { writeClipboard } from '@/platform/clipboard';

import { OrderActionButton } from '../order-action-button';
import { OrderCreator } from '../order-creator';
import { PayLabel } from '../payment/pay-countdown';
import { QuantityText } from '../quantity-text';
import type { Order, OrderItem } from '../schema';
import { useSpecLine } from '../spec-line';
import { getStatusColor, getStatusLabel } from '../statuses';

type OrderCardProps = {
  order: Order;
  onCancel: (orderId: string) => void;
  onConfirm: (orderId: string) => void;
  onPay: (order: Order) => void;
};

/**
 * Shared by the card and its skeleton, so a change of spacing or border reaches both.
 */
const CARD = 'mb-row-gap gap-3 rounded-card border border-border bg-card p-panel-inset';

/** An order in the list. A press beside its controls opens it. */
export function OrderCard({ order, ...actions }: OrderCardProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, status, orderNumber, items, totalAmount } = order;
  const open = () => navigation.push({ pathname: '/orders/[id]', params: { id } });
  // Counts pieces, not lines: two items with quantities 2 and 3 give 5. The starting 0 also covers
  // an order without items.
  const totalQuantity = items.reduce((sum, { quantity }) => sum + quantity, 0);
  return (
    // No element for screen readers itself, or its controls would be hidden: the products open it.
    <Pressable
      accessible={false}
      className={`${CARD} active:opacity-pressed`}
      onPress={open}
      tabIndex={-1}
      testID={`order-card-${id}`}
    >
      <View className="flex-row items-center justify-between gap-3">
        <OrderCreator order={order} />
        <Typography className={`shrink-0 text-xs ${getStatusColor(status)}`} weight="semibold">
          {_(getStatusLabel(status))}
        </Typography>
      </View>
      <OrderNumberRow>{orderNumber}</OrderNumberRow>
      {items.map((item) => (
        <OrderItemRow key={item.id} item={item} onPress={open} />
      ))}
      <View className="flex-row flex-wrap items-baseline justify-end gap-x-2">
        <Typography className="text-xs" color="muted">
          {_('Rg7jTU' /* {totalQuantity} items */, { totalQuantity })}
        </Typography>
        <Typography className="text-sm">{_('vDrLYm' /* Total */)}</Typography>
        <PriceText amount={totalAmount} className="text-foreground" smallDecimals weight="bold" />
      </View>
      <OrderCardActions order={order} {...actions} />
    </Pressable>
  );
}

/** A line of small text, which the finger finds in the gaps around it as well. */
const NUMBER_HIT_SLOP = { top: 14, bottom: 14 };

/**
 * A pressable inside the pressable card: the inner one takes the touch, so copying doesn't open
 * the order too. A short and a long press do the same.
 */
function OrderNumberRow({ children: orderNumber }: { children: string }) {
  const { _ } = useLingui();
  const label = _('S-lC2y' /* Order number */);
  const copy = async () => {
    try {
      await writeClipboard(orderNumber);
    } catch {
      // A failed write ends here without a message, so the toast below appears only once the
      // number has been written.
      return;
    }
    showToast(_('uBYXT8' /* Order number copied */));
  };
  return (
    <Pressable
      accessibilityLabel={label}
      aria-valuetext={orderNumber}
      className="max-w-full self-start active:opacity-pressed"
      hitSlop={NUMBER_HIT_SLOP}
      onLongPress={copy}
      onPress={copy}
      role="button"
    >
      <Typography className="text-xs" color="muted" numberOfLines={1}>
        {label} {orderNumber}
      </Typography>
    </Pressable>
  );
}

function OrderItemRow({ item, onPress }: { item: OrderItem; onPress: () => void }) {
  const { productName, productImage, price, quantity } = item;
  // `useSpecLine` is a hook although it is called among the props, so no early return may come
  // before this line. An empty image string is passed on as undefined, like a missing one.
  return (
    <ProductRow
      count={<QuantityText>{quantity}</QuantityText>}
      name={productName}
      onPress={onPress}
      options={useSpecLine(item)}
      picture={productImage || undefined}
      price={<PriceText amount={price} className="text-foreground" size="sm" />}
      recyclingKey={item.id}
    />
  );
}

/**
 * Builds the buttons as a list, to which at most one of the three status checks adds something.
 * The elements need their keys because they are rendered as an array.
 */
function OrderCardActions({ order, onCancel, onConfirm, onPay }: OrderCardProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, status, items, orderCreateTime } = order;
  // Undefined when the order has no items, in which case "Buy again" is left out.
  const productId = items[0]?.productId;
  const actions = [];
  // Cancelling passes only the id, but paying passes the whole order, because the payment dialog
  // also needs its number, amount and time of creation.
  if (status === 'PENDING') {
    actions.push(
      <OrderActionButton key="cancel" onPress={() => onCancel(id)} testID={`order-cancel-${id}`}>
        {_('gD-njq' /* Cancel order */)}
      </OrderActionButton>,
      <OrderActionButton
        key="pay"
        onPress={() => onPay(order)}
        testID={`order-pay-${id}`}
        variant="default"
      >
        <PayLabel orderCreateTime={orderCreateTime} />
      </OrderActionButton>,
    );
  }
  if (status === 'SHIPPED') {
    actions.push(
      <OrderActionButton key="confirm" onPress={() => onConfirm(id)} testID={`order-confirm-${id}`}>
        {_('ncopMC' /* Confirm receipt */)}
      </OrderActionButton>,
    );
  }
  // Leads to the product of the first item only: an order of three products opens the page of the
  // first, and puts nothing into a cart here.
  if (['CLOSED', 'REFUNDED', 'PARTIAL_REFUNDED'].includes(status) && productId) {
    actions.push(
      <OrderActionButton
        key="again"
        onPress={() => navigation.push({ pathname: '/product/[id]', params: { id: productId } })}
        testID={`order-buy-again-${id}`}
      >
        {_('tGNxRH' /* Buy again */)}
      </OrderActionButton>,
    );
  }
  // Null instead of an empty row, since the card's `gap-3` would leave space for a child without
  // content.
  if (actions.length === 0) return null;
  return <View className="flex-row flex-wrap gap-2 self-end">{actions}</View>;
}

/**
 * Follows the card from top to bottom: creator and status, order number, one product, total. It
 * has no buttons, as those depend on a status that isn't known yet.
 */
export function OrderCardSkeleton() {
  return (
    <View className={CARD}>
      <View className="flex-row items-center gap-2">
        <Skeleton className="size-6 rounded-full" />
        <Skeleton className="h-4 w-24" />
        <Skeleton className="ml-auto h-3 w-12" />
      </View>
      <Skeleton className="my-0.5 h-3 w-1/2" />
      <View className="flex-row gap-3">
        <Skeleton className="size-20 rounded-card-tight" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-4 w-4/5" />
          <Skeleton className="h-3 w-2/5" />
          <Skeleton className="mt-auto h-4 w-16" />
        </View>
      </View>
      <Skeleton className="my-1 h-5 w-28 self-end" />
    </View>
  );
}
