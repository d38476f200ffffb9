import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { TrayIcon } from 'phosphor-react-native/src/icons/Tray';
import { Fragment, type ReactNode } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Separator } from '@/components/ui/separator';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';

import { MoneyError, moneyView } from '../load-state';
import { CardTitle, MoneyPage } from '../money-page';
import { earningsKeys, useEarningList, useKycStatus, useWallet } from '../queries';
import { EarningRow } from '../records/earning-row';
import { KycBanner } from './kyc-banner';
import { QuickGrid } from './quick-grid';
import { WalletCard } from './wallet-card';

const RECENT = { pageSize: 5 };

export function EarningsScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { bottom } = useSafeAreaInsets();
  useRefreshOnFocus(earningsKeys.all);
  const wallet = useWallet();
  const needsKyc = wallet.data?.withdrawalRequiresKyc === true;
  const kyc = useKycStatus(needsKyc);
  const recent = useEarningList(RECENT);
  const queries = [wallet, kyc, recent];
  const refresh = () => Promise.all(queries.map((query) => query.refetch()));
  const title = _('fp3l5l' /* Earnings */);

  if (moneyView(wallet) === 'failed') {
    return (
      <MoneyPage title={title}>
        <MoneyError onRetry={refresh} path="/earnings" query={wallet} />
      </MoneyPage>
    );
  }
  return (
    <MoneyPage title={title}>
      <ScrollView
        contentContainerClassName="gap-row-gap px-page-gutter pt-1"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
        refreshControl={
          <AsyncRefreshControl
            onRefresh={refresh}
            refreshing={queries.some(({ isRefetching }) => isRefetching)}
          />
        }
        showsVerticalScrollIndicator={false}
      >
        {needsKyc && <KycBanner kyc={kyc.data} />}
        <WalletCard wallet={wallet.data} />
        <QuickGrid />
        <Panel className="pb-1">
          <View className="flex-row items-center justify-between">
            <CardTitle>{_('zyYzhx' /* Recent earnings */)}</CardTitle>
            <Pressable
              className="flex-row items-center gap-1 active:opacity-pressed"
              hitSlop={14}
              onPress={() => navigation.push('/earnings/list')}
              role="button"
            >
              <Typography className="text-xs" color="muted">
                {_('Om2w-F' /* View all */)}
              </Typography>
              <Icon as={CaretRightIcon} className="text-icon-secondary" size={12} />
            </Pressable>
          </View>
          <ActivityList
            emptyText={
              recent.isError ? _('ACUvQ3' /* Loading failed */) : _('fieZYB' /* No earnings yet */)
            }
            isLoading={recent.isPending}
            items={recent.data?.pages[0]?.items ?? []}
            renderItem={(earning) => (
              <EarningRow
                compact
                earning={earning}
                onPress={({ id }) =>
                  navigation.push({ pathname: '/earnings/[id]', params: { id } })
                }
              />
            )}
          />
        </Panel>
        <Typography align="center" className="px-6 text-xs" color="muted">
          {_('Xjw4fl' /* You earn when orders arrive, and can withdraw once they settle */)}
        </Typography>
      </ScrollView>
    </MoneyPage>
  );
}

type ActivityListProps<Item> = {
  isLoading: boolean;
  items: readonly Item[];
  emptyText: string;
  renderItem: (item: Item) => ReactNode;
};

function ActivityList<Item extends { id: string }>({
  isLoading,
  items,
  emptyText,
  renderItem,
}: ActivityListProps<Item>) {
  if (isLoading) {
    return (
      <View className="gap-3 py-4">
        <Skeleton className="h-4 w-full" />
        <Skeleton className="h-4 w-2/3" />
      </View>
    );
  }
  if (items.length === 0) {
    return (
      <View className="items-center gap-2 py-8">
        <View className="size-12 items-center justify-center rounded-full bg-muted-surface">
          <Icon as={TrayIcon} className="text-muted-foreground" size={24} />
        </View>
        <Typography className="text-sm" color="muted">
          {emptyText}
        </Typography>
      </View>
    );
  }
  return items.map((item, index) => (
    <Fragment key={item.id}>
      {index > 0 && <Separator />}
      {renderItem(item)}
    </Fragment>
  ));
}
