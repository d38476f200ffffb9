import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';
import { formatPhone } from '@/lib/phone-number';

import { type Address, regionParts } from './schema';

/** An address as every card shows it. What marks it stands behind the number. */
export function AddressLines({ address, children }: { address: Address; children: ReactNode }) {
  return (
    <View className="flex-1 gap-1">
      <Typography className="text-sm text-muted-foreground" numberOfLines={1}>
        {regionParts(address).join(' ')}
      </Typography>
      <Typography className="text-base" numberOfLines={2} weight="semibold">
        {address.detailAddress}
      </Typography>
      <View className="mt-1 flex-row flex-wrap items-center gap-x-2 gap-y-1">
        <Typography className="shrink text-sm" numberOfLines={1}>
          {address.receiverName}
        </Typography>
        <Typography className="text-sm">{formatPhone(address.receiverPhone)}</Typography>
        {children}
      </View>
    </View>
  );
}
