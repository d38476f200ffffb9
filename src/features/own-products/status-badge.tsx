import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { STATUS_LABEL } from '@/features/product/managed/tabs';

/** A status that this app does not know is shown as the server names it. */
export function ProductStatusBadge({ status }: { status: string }) {
  const { _ } = useLingui();
  const label = STATUS_LABEL[status];
  return (
    <View className="max-w-1/2">
      <Badge variant={status === 'LISTED' ? 'brand' : 'secondary'}>
        <Badge.Label numberOfLines={1}>{label ? _(label) : status}</Badge.Label>
      </Badge>
    </View>
  );
}
