import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import type { Address } from '@/features/address/schema';

type AddressRowProps = { address: Address | null; isLoading: boolean; onPress: () => void };

/** Where the purchase goes to. */
export function AddressRow({ address, isLoading, onPress }: AddressRowProps) {
  const { _ } = useLingui();
  return (
    <Pressable
      className="min-h-12 flex-row items-center gap-2 border-b border-border px-panel-inset active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID="sku-address"
    >
      <Icon as={MapPinIcon} className="text-icon-secondary" size={18} />
      {isLoading ? (
        <SkeletonPulseGroup className="flex-1 gap-1.5">
          <Skeleton className="h-3.5 w-3/5" />
          <Skeleton className="h-3 w-2/5" />
        </SkeletonPulseGroup>
      ) : address ? (
        <View className="flex-1 pb-1">
          <Typography className="text-sm" numberOfLines={1} weight="medium">
            {address.receiverName} {address.detailAddress}
          </Typography>
          <View className="overflow-hidden">
            {/* The rule before the first note of each line lies outside. */}
            <View className="-ml-2 flex-row flex-wrap">
              <Note>{_('_taWNq' /* Ships in about a week */)}</Note>
              <Note>{_('z_qPr_' /* Shipping not included */)}</Note>
            </View>
          </View>
        </View>
      ) : (
        <Typography className="flex-1 text-sm text-content-brand" weight="medium">
          {_('aONF9L' /* Add a shipping address */)}
        </Typography>
      )}
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
    </Pressable>
  );
}

const Note = ({ children }: { children: string }) => (
  <Typography className="border-l border-border px-2 text-xs-meta" color="muted">
    {children}
  </Typography>
);
