import { useLingui } from '@lingui/react';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';

import { CopyableNumber } from '@/components/ui/copyable-number';
import { Panel } from '@/components/ui/panel';
import type { Order, OrderLogistics } from '../schema';
import {
  BADGE_VARIANTS,
  getLogisticsMainStatusTone,
  LOGISTICS_MAIN_STATUS_LABEL,
  LOGISTICS_SUB_STATUS_LABEL,
} from './logistics-statuses';

type CarrierCardProps = { logistics: OrderLogistics; onCopy: (trackingNumber: string) => void };

export function CarrierCard({ logistics, onCopy }: CarrierCardProps) {
  const { _ } = useLingui();
  const { number, mainStatus, subStatus, expressCompanyLogo, takeTime } = logistics;
  const label =
    LOGISTICS_SUB_STATUS_LABEL.get(subStatus) ?? LOGISTICS_MAIN_STATUS_LABEL.get(mainStatus);
  const status = label ? _(label) : logistics.subStatusText || logistics.mainStatusText;
  const hasArrived = mainStatus === 'SIGN' || mainStatus === 'AGENT_SIGN';
  return (
    <Panel className="gap-3">
      <Carrier logo={expressCompanyLogo} name={logistics.expressCompanyName}>
        <CopyableNumber
          className="text-xs text-muted-foreground"
          hitSlop={6}
          numberOfLines={1}
          onCopy={() => onCopy(number)}
        >
          {number}
        </CopyableNumber>
        {status !== '' && (
          <Badge variant={BADGE_VARIANTS[getLogisticsMainStatusTone(mainStatus)]}>
            <Badge.Label>{status}</Badge.Label>
          </Badge>
        )}
      </Carrier>
      {hasArrived && takeTime !== '' && (
        <View className="flex-row items-center gap-1.5">
          <Icon as={ClockIcon} className="text-icon-secondary" size={16} />
          <Typography className="text-xs" color="muted">
            {_('xM3ux6' /* Took {0} */, { 0: takeTime })}
          </Typography>
        </View>
      )}
    </Panel>
  );
}

/** What the order itself knows, while nothing is known of the parcel. */
export function CarrierCardFallback({ order }: { order: Order }) {
  const { _ } = useLingui();
  return (
    <Panel>
      <Carrier name={order.shippingVendorName || _('VwWGDl' /* Shipped */)}>
        {order.shippingOrder !== '' && (
          <Typography className="text-xs" color="muted" numberOfLines={1}>
            {order.shippingOrder}
          </Typography>
        )}
        {null}
      </Carrier>
    </Panel>
  );
}

type CarrierProps = {
  logo?: string;
  name: string;
  /** What stands under the name, and what stands at the end of the row. */
  children: [ReactNode, ReactNode];
};

function Carrier({ logo, name, children: [underName, atEnd] }: CarrierProps) {
  return (
    // A long status, or a large font, moves the badge to a line of its own.
    <View className="flex-row flex-wrap items-center gap-x-3 gap-y-2">
      {logo ? (
        <Image
          accessible={false}
          containerClassName="size-10 rounded-card-tight"
          contentFit="contain"
          imageDelivery="icon"
          source={logo}
        />
      ) : (
        <View className="size-10 items-center justify-center rounded-card-tight bg-primary/10">
          <Icon as={CubeIcon} className="text-primary" />
        </View>
      )}
      <View className="min-w-36 flex-1 items-start gap-0.5">
        <Typography className="text-sm" numberOfLines={1} weight="semibold">
          {name}
        </Typography>
        {underName}
      </View>
      {atEnd}
    </View>
  );
}
