/*
 * Shows one order and lets the user act on it: pay, cancel, confirm receipt, buy again or ask for
 * support. The outer component reads the id from the route, runs the query and decides between
 * skeleton, error view and the order itself. Once there is an order, the inner component takes
 * over and holds the state of the view: whether the items are expanded, whether the payment sheet
 * is wanted, and which question is open. The wish to pay comes from the route but is kept in the
 * outer component, so that once cleared it stays cleared when the inner one mounts again.
 */
import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useOrderAfterSales } from '@/features/after-sales/order-after-sales';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { openCustomerService } from '@/features/customer-service/customer-service';
import { readApiFailure } from '@/lib/api-errors';
import { queryView } from '@/lib/query-view';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';
import { writeClipboard } from '@/platform/clipboard';
import { showNativeToast } from '@/platform/native-toast';

import { CancelOrderDialog, ConfirmReceiptDialog } from '../order-question-dialog';
import { type OrderMutationKind, useOrderAction } from '../mutations';
import { OrderActionButton } from '../order-action-button';
import { PaymentModal } from '../payment/payment-modal';
import { orderKeys, useOrderDetail } from '../queries';
import type { Order } from '../schema';
import { BottomActions } from './bottom-actions';
import { DetailSkeleton } from './detail-skeleton';
import { ItemsCard } from './items-card';
import { wasPaid } from './order-rules';
import { ShippingCard } from './shipping-card';
import { StatusHeader } from './status-header';

export function OrderDetailScreen() {
  const { _ } = useLingui();
  const { top, bottom } = useSafeAreaInsets();
  // A route without an id gives an empty string, so the hooks below still get text and run in the
  // same order.
  const { id = '', showPay } = useRouteParams();
  // Whoever has just ordered comes here to pay, and is asked once: not after signing in anew.
  const [asksToPay, setAsksToPay] = useState(showPay === '1');
  const goBack = useGoBack();
  const query = useOrderDetail(id);
  const { data: order, error, refetch } = query;
  useRefreshOnFocus(orderKeys.detail(id));
  const ownPath = returnPath('/orders', id);
  useAuthenticatedRoute(ownPath);
  const { recoverAuthentication } = useAuthActionGate(ownPath);
  // Looks at the data before the state of the query: an order that is already there stays on the
  // screen even if a later refresh fails. The error view is left for having nothing to show.
  if (order) {
    // Another order on the same screen begins anew.
    return (
      <OrderDetail
        key={order.id}
        asksToPay={asksToPay}
        onAsked={() => setAsksToPay(false)}
        order={order}
        refetch={refetch}
      />
    );
  }
  if (queryView(query) === 'loading') return <DetailSkeleton insetTop={top} />;
  // Retry hands the error to recoverAuthentication first and refetches only if that returns
  // something falsy, so a failure it takes on does not also start a request from here.
  return (
    <View
      className="flex-1 items-center justify-center bg-surface-grouped"
      style={{ paddingTop: top, paddingBottom: bottom }}
    >
      <LoadError
        className="grow-0 py-4"
        description={readApiFailure(error).message ?? undefined}
        onRetry={() => recoverAuthentication(error) || refetch()}
        retryLabel={_('YvXpzm' /* Try again */)}
        title={_('Y7MToj' /* Couldn't load this order */)}
      />
      <Button onPress={goBack} variant="ghost">
        {_('SmBcVU' /* Back */)}
      </Button>
    </View>
  );
}

type OrderDetailProps = {
  order: Order;
  /**
   * The result is unknown because only the moment of settling matters here; the new order arrives
   * through the order prop.
   */
  refetch: () => Promise<unknown>;
  asksToPay: boolean;
  /**
   * Called after mount, whether or not the payment sheet was opened.
   */
  onAsked: () => void;
};

/**
 * The state takes its initial values from the order at mount. A refetch of the same order keeps
 * them, while another order needs the key set by the parent, or it would inherit the expanded
 * items and the payment sheet of the one before.
 */
function OrderDetail({ order, refetch, asksToPay, onAsked }: OrderDetailProps) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const navigation = useGuardedNavigation();
  const isPending = order.status === 'PENDING';
  const [isExpanded, setExpanded] = useState(isPending);
  // Needs both the request and an unpaid order: asking to pay for an order that is already paid
  // opens nothing. Later changes of asksToPay don't touch this state, so clearing the flag leaves
  // the sheet open.
  const [isPaying, setPaying] = useState(isPending && asksToPay);
  const noteAsked = useEffectEvent(onAsked);
  // Clears the flag in the parent once after mount; otherwise the next mount with a pending order
  // would open the sheet again. The effect event lets the dependencies stay empty although the
  // parent passes a new onAsked on each render.
  useEffect(() => noteAsked(), []);
  // wasPaid looks further than the status: a closed order with a payment time counts as paid, a
  // pending one does not.
  const afterSales = useOrderAfterSales(order.id, wasPaid(order));
  const cancel = useQuestion('cancel', order.id);
  const confirm = useQuestion('confirm', order.id);

  const copyOrderNumber = async () => {
    // Awaited, so that the toast comes after the text is written, and not at all if the write
    // rejects.
    await writeClipboard(order.orderNumber);
    showNativeToast(_('QM99lf' /* Copied */));
  };
  const buyAgain = () => {
    // Leads to the product of the first item, even when the order has several. With no items the
    // press does nothing.
    const productId = order.items[0]?.productId;
    if (productId) navigation.push({ pathname: '/product/[id]', params: { id: productId } });
  };

  // Pulling down reloads the order and its after-sales data side by side. allSettled waits for
  // both and doesn't reject, so a failure of one does not cut short the wait for the other.
  return (
    <View className="flex-1 bg-surface-grouped" style={{ paddingTop: top }}>
      <StatusHeader order={order} />
      <ScrollView
        alwaysBounceVertical
        className="flex-1"
        contentContainerClassName="gap-row-gap px-page-gutter pt-2 pb-6"
        refreshControl={
          <AsyncRefreshControl
            onRefresh={() => Promise.allSettled([refetch(), afterSales.refetch()])}
          />
        }
        showsVerticalScrollIndicator={false}
        testID="order-detail-scroll"
      >
        <ShippingCard
          onAddressPress={() =>
            showToast({
              text: _('AHwBcF' /* Address cannot be changed for this order */),
              preset: 'info',
            })
          }
          onShippingPress={() =>
            navigation.push({ pathname: '/orders/logistics/[id]', params: { id: order.id } })
          }
          order={order}
        />
        <ItemsCard
          isExpanded={isExpanded}
          onCopyOrderNumber={copyOrderNumber}
          onToggle={() => setExpanded(!isExpanded)}
          order={order}
        />
      </ScrollView>
      <BottomBar className="justify-between" testID="order-detail-actions">
        <CustomerService orderId={order.id} />
        <DoubleTapShield className="shrink flex-row flex-wrap justify-end gap-2">
          {afterSales.action && (
            <OrderActionButton onPress={afterSales.action.onPress}>
              {afterSales.action.label}
            </OrderActionButton>
          )}
          <BottomActions
            onBuyAgain={buyAgain}
            onCancel={cancel.ask}
            onConfirm={confirm.ask}
            onPay={() => setPaying(true)}
            onRemindShip={() => showToast(_('NBTLht' /* It ships as soon as it's finished */))}
            order={order}
          />
        </DoubleTapShield>
      </BottomBar>
      <PaymentModal
        onClose={() => setPaying(false)}
        orderCreateTime={order.orderCreateTime}
        orderId={order.id}
        orderNumber={order.orderNumber}
        totalAmount={order.totalAmount}
        // It may turn out to be paid while the sheet is open: on another phone, or a moment ago.
        visible={isPaying && isPending}
      />
      <CancelOrderDialog {...cancel.dialog} />
      <ConfirmReceiptDialog {...confirm.dialog} />
    </View>
  );
}

/** One of the two questions that come before a change. */
function useQuestion(kind: OrderMutationKind, orderId: string) {
  // Each call of the hook has its own flag, so the two dialogs open and close independently.
  const [open, setOpen] = useState(false);
  const { run, isPending } = useOrderAction(kind, returnPath('/orders', orderId));
  // Closing is passed to run as a callback and not done right after the call, so run decides when
  // a confirmed dialog goes away.
  const onConfirm = () => run(orderId, () => setOpen(false));
  return {
    // Opens the dialog and leaves the order as it is; the change starts in onConfirm.
    ask: () => setOpen(true),
    dialog: { open, isPending, onOpenChange: setOpen, onConfirm },
  };
}

function CustomerService({ orderId }: { orderId: string }) {
  const { _ } = useLingui();
  return (
    <Pressable
      className="min-h-12 min-w-12 items-center justify-center gap-0.5 active:opacity-pressed"
      onPress={() => openCustomerService({ source: 'order', orderId })}
      role="button"
    >
      <Icon as={CustomerServiceIcon} size={20} />
      <Typography className="text-2xs" color="muted">
        {_('jLeXB3' /* Support */)}
      </Typography>
    </Pressable>
  );
}
