import { useLingui } from '@lingui/react';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { SlidingList } from '@/components/ui/sliding-list';
import { showToast } from '@/components/ui/toast';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { queryView } from '@/lib/query-view';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';
import { writeClipboard } from '@/platform/clipboard';

import { AddressCard } from './address-card';
import { useAddressSelection } from './address-selection';
import { useDeleteAddress, useToggleDefaultAddress } from './mutations';
import { useAddresses } from './queries';
import { type Address, regionParts } from './schema';

export function AddressListScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  useAuthenticatedRoute(returnPathWith('/address', useRouteParams()));
  const addresses = useAddresses();
  return (
    <Page title={_('5xNPrh' /* Shipping Address */)}>
      {addresses.data ? (
        <DoubleTapShield className="flex-1">
          <AddressList addresses={addresses.data} />
        </DoubleTapShield>
      ) : queryView(addresses) === 'loading' ? (
        <AddressListSkeleton />
      ) : (
        <LoadError onRetry={addresses.refetch} title={_('ZD0kav' /* Loading failed */)} />
      )}
      <BottomBar>
        <Button className="flex-1" onPress={() => navigation.push('/address/edit')}>
          <Icon as={PlusIcon} />
          <ButtonLabel>{_('Kifogw' /* Add address */)}</ButtonLabel>
        </Button>
      </BottomBar>
    </Page>
  );
}

/** In select mode, which the buying screens open, a tap on an address hands it back to them. */
function AddressList({ addresses }: { addresses: Address[] }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const goBack = useGoBack();
  const { mode, selectedId } = useRouteParams();
  const isSelecting = mode === 'select';
  const select = useAddressSelection((state) => state.select);
  const { mutate: deleteAddress } = useDeleteAddress();
  const { mutate: toggleDefault } = useToggleDefaultAddress();

  const pick = (id: string) => {
    select(id);
    goBack();
  };
  const confirmDelete = (id: string) =>
    confirm({
      title: _('S9SWNg' /* Delete address */),
      message: _('0-1e6D' /* Are you sure you want to delete this address? */),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => deleteAddress(id),
    });
  const copy = async (address: Address) => {
    const { receiverName, receiverPhone, detailAddress } = address;
    const values = { 0: receiverName, 1: receiverPhone, 2: detailAddress };
    const regionText = regionParts(address).join('');
    await writeClipboard(_('e-uYJD' /* {0} {1} {regionText}{2} */, { ...values, regionText }));
    showToast(_('QM99lf' /* Copied */));
  };

  return (
    <SlidingList
      contentContainerClassName="grow gap-row-gap px-page-gutter py-2"
      data={addresses}
      keyExtractor={({ id }) => id}
      ListEmptyComponent={
        <EmptyState icon={MapPinIcon} title={_('1piViv' /* No addresses yet */)} />
      }
      renderItem={({ item }) => (
        <AddressCard
          address={item}
          onCopy={() => copy(item)}
          onDelete={() => confirmDelete(item.id)}
          onEdit={() => navigation.push({ pathname: '/address/edit', params: { id: item.id } })}
          onPress={isSelecting ? () => pick(item.id) : undefined}
          onToggleDefault={() => toggleDefault({ id: item.id, isDefault: !item.isDefault })}
          selected={isSelecting && item.id === selectedId}
        />
      )}
    />
  );
}

function AddressListSkeleton() {
  return (
    <SkeletonPulseGroup className="flex-1 gap-row-gap px-page-gutter py-2">
      {[0, 1, 2].map((card) => (
        <Panel compact className="p-0" key={card}>
          <View className="gap-3 p-panel-inset">
            <Skeleton className="h-4 w-1/2" />
            <Skeleton className="h-5 w-4/5" />
            <Skeleton className="h-4 w-2/5" />
          </View>
          <View className="mx-panel-inset h-12 border-t border-border" />
        </Panel>
      ))}
    </SkeletonPulseGroup>
  );
}
