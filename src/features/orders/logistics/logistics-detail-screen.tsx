import { useLingui } from '@lingui/react';
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useUntilAnswered } from '@/data/until-answered';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { Page } from '@/navigation/page';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';
import { useOwnPath, useRouteParams } from '@/navigation/route-params';
import { writeClipboard } from '@/platform/clipboard';

import { orderKeys, useOrderDetail, useOrderLogistics } from '../queries';
import type { Order } from '../schema';
import { CarrierCard, CarrierCardFallback } from './carrier-card';
import { ItemsList } from './item-list';
import { StatusInfoView } from './status-info-view';
import { TimelineSkeleton, TrackTimeline } from './track-timeline';

/** Where the parcel of an order is. */
export function LogisticsDetailScreen() {
  const { id = '' } = useRouteParams();
  useAuthenticatedRoute(useOwnPath());
  const { data: order } = useUntilAnswered(useOrderDetail(id));
  useRefreshOnFocus(orderKeys.detail(id), orderKeys.logistics(id));
  const hasShipped = order?.status === 'SHIPPED' || order?.status === 'RECEIVED';
  return (
    <Frame>
      {!order ? (
        <LogisticsDetailSkeleton />
      ) : hasShipped ? (
        <Shipment order={order} />
      ) : (
        <StatusInfoView order={order} />
      )}
    </Frame>
  );
}

function Frame({ children }: { children: ReactNode }) {
  const { _ } = useLingui();
  return (
    <Page className="bg-surface-grouped" title={_('ordTrk' /* Tracking details */)}>
      {children}
    </Page>
  );
}

function Shipment({ order }: { order: Order }) {
  const { _ } = useLingui();
  const { data: logistics, isLoading } = useOrderLogistics(order.id, true);
  const copy = async (trackingNumber: string) => {
    await writeClipboard(trackingNumber);
    showToast(_('QM99lf' /* Copied */));
  };
  return (
    <ScrollView
      contentContainerClassName="gap-row-gap px-page-gutter pt-1 pb-16"
      showsVerticalScrollIndicator={false}
    >
      {order.items.length > 0 && (
        <Panel className="py-1">
          <ItemsList items={order.items} />
        </Panel>
      )}
      {logistics ? (
        <CarrierCard logistics={logistics} onCopy={copy} />
      ) : (
        <CarrierCardFallback order={order} />
      )}
      {isLoading ? (
        <SkeletonPulseGroup>
          <TimelineSkeleton />
        </SkeletonPulseGroup>
      ) : logistics && logistics.tracks.length > 0 ? (
        <TrackTimeline
          courierName={logistics.courier}
          courierPhone={logistics.courierPhone}
          tracks={logistics.tracks}
        />
      ) : (
        <Panel className="items-center gap-3 py-12">
          <Icon as={CubeIcon} className="text-muted-foreground/40" size={48} />
          <Typography className="text-sm" color="muted">
            {_('tG5KC8' /* No tracking information yet */)}
          </Typography>
        </Panel>
      )}
    </ScrollView>
  );
}

function LogisticsDetailSkeleton() {
  return (
    <SkeletonPulseGroup className="gap-row-gap px-page-gutter pt-1">
      <Panel className="py-1">
        {[0, 1].map((row) => (
          <View
            key={row}
            className={`flex-row items-center gap-3 py-3 ${row > 0 ? 'border-t border-border' : ''}`}
          >
            <Skeleton className="size-12 rounded-card-tight" />
            <View className="flex-1 gap-2">
              <Skeleton className="h-4 w-3/5" />
              <Skeleton className="h-3 w-1/3" />
            </View>
            <Skeleton className="h-4 w-6" />
          </View>
        ))}
      </Panel>
      <Panel className="flex-row items-center gap-3">
        <Skeleton className="size-10 rounded-card-tight" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-4 w-24" />
          <Skeleton className="h-3 w-40" />
        </View>
        <Skeleton className="h-5 w-14 rounded-full" />
      </Panel>
      <TimelineSkeleton />
    </SkeletonPulseGroup>
  );
}
