/*
 * Draws the card with the address and the progress of an order, choosing its layout by status. An
 * unpaid order shows the address alone; any other gets two steps on a rail, progress above and
 * address below. Texts come from maps keyed by status, with fallbacks for statuses that have no
 * entry. Presses are passed up through the two callbacks, so the card itself neither navigates nor
 * changes an address.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { RailStep } from '@/components/ui/step-rail';
import { Typography } from '@/components/ui/typography';

import type { Order } from '../schema';
import { getStatusLabel } from '../statuses';
import { maskReceiverPhone } from './order-rules';

type ShippingCardProps = {
  order: Order;
  onAddressPress: () => void;
  onShippingPress: () => void;
};

/** Where the order goes, and how far it has come. */
export function ShippingCard({ order, onAddressPress, onShippingPress }: ShippingCardProps) {
  const { _ } = useLingui();
  const { status } = order;
  // Nothing has been made or shipped before payment, so this case leaves out the rail and the link
  // to the logistics.
  if (status === 'PENDING') {
    return (
      <Panel className="flex-row items-center gap-3">
        <Icon as={MapPinIcon} className="text-icon-secondary" />
        <ChangeableAddress onPress={onAddressPress} order={order} />
      </Panel>
    );
  }
  // The address keeps its change link while the status is PAID. From PROCESSING on it is plain
  // text that can't be pressed.
  return (
    <Panel>
      <RailStep className="pb-5" dotClassName="size-2.5 bg-primary">
        <LinkRow label={_('8By_Hf' /* Details */)} onPress={onShippingPress}>
          <ShippingStatusText status={status} vendorName={order.shippingVendorName} />
          <ShippingSubText status={status} trackingNumber={order.shippingOrder} />
        </LinkRow>
      </RailStep>
      <RailStep dotClassName="size-2.5 border-2 border-input bg-card" isLast>
        {status === 'PAID' ? (
          <ChangeableAddress onPress={onAddressPress} order={order} />
        ) : (
          <AddressText order={order} />
        )}
      </RailStep>
    </Panel>
  );
}

/**
 * The label stands beside the caret on the right; the children are stacked in the column on the
 * left.
 */
type LinkRowProps = { label: string; onPress: () => void; children: ReactNode };

function LinkRow({ label, onPress, children }: LinkRowProps) {
  return (
    <Pressable
      className="flex-1 flex-row items-center gap-3 active:opacity-pressed"
      hitSlop={8}
      onPress={onPress}
      role="button"
    >
      <View className="flex-1 gap-0.5">{children}</View>
      <View className="flex-row items-center gap-0.5">
        <Typography className="text-xs" color="muted">
          {label}
        </Typography>
        <Icon as={CaretRightIcon} className="text-icon-secondary" size={12} />
      </View>
    </Pressable>
  );
}

function ChangeableAddress({ order, onPress }: { order: Order; onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <LinkRow label={_('zil5pJ' /* Change */)} onPress={onPress}>
      <AddressText order={order} />
    </LinkRow>
  );
}

/**
 * The address is cut to one line, and the phone number is masked before it is drawn: 13800138000
 * appears as 138****8000.
 */
function AddressText({ order: { detailAddress, receiver, receiverPhone } }: { order: Order }) {
  return (
    <>
      <Typography className="text-sm" numberOfLines={1} weight="medium">
        {detailAddress}
      </Typography>
      <Typography className="text-xs" color="muted">
        {receiver} {maskReceiverPhone(receiverPhone)}
      </Typography>
    </>
  );
}

/**
 * The values are message ids and must go through the translation function before they are shown.
 */
const STATUS_TEXTS = new Map([
  ['PAID', 'xz9mr3' /* Queued for production */],
  ['PROCESSING', '9wQ4Kp' /* Printing in progress */],
  ['RECEIVED', 'lo7Sv7' /* Signed for */],
  ['CLOSED', 'ZCu19S' /* This order was cancelled */],
]);

function ShippingStatusText({ status, vendorName }: { status: string; vendorName: string }) {
  const { _ } = useLingui();
  // A status without an entry, such as REFUNDED, takes the general label from getStatusLabel.
  const text = _(STATUS_TEXTS.get(status) ?? getStatusLabel(status));
  // A shipped order shows the name of its carrier. If that name is empty, the expression falls
  // through to the text found above.
  return (
    <Typography className="text-base" weight="semibold">
      {(status === 'SHIPPED' && vendorName) || text}
    </Typography>
  );
}

const SUB_TEXTS = new Map([
  ['PAID', '0sANCL' /* Production starts in 1-2 business days */],
  ['PROCESSING', '4bHfEK' /* Printing completes in 3-5 business days */],
  ['RECEIVED', '2z1f8u' /* Delivered */],
]);

function ShippingSubText({ status, trackingNumber }: { status: string; trackingNumber: string }) {
  const { _ } = useLingui();
  // A tracking number counts only while the status is SHIPPED. A received order that still has one
  // shows its fixed text instead.
  const hasNumber = status === 'SHIPPED' && trackingNumber !== '';
  const id = SUB_TEXTS.get(status);
  // SHIPPED has no entry in the map, so a shipped order with an empty tracking number draws no
  // second line, and neither does a closed one.
  if (!hasNumber && !id) return null;
  return (
    <Typography className="text-xs" color="muted">
      {hasNumber ? `${_('w77RCo' /* Tracking number */)} ${trackingNumber}` : id && _(id)}
    </Typography>
  );
}
