import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { LoadError } from '@/components/ui/load-error';
import { Typography } from '@/components/ui/typography';

/**
 * onRetry may return anything, so a query's refetch can be passed without a wrapper.
 */
export function GalleryHomeError({ onRetry }: { onRetry: () => unknown }) {
  const { _ } = useLingui();
  return (
    <LoadError
      description=""
      onRetry={onRetry}
      title={_('tpcErr' /* Topic loading failed, please check the network */)}
    />
  );
}

export function GalleryHomeEmpty() {
  const { _ } = useLingui();
  return (
    <View className="py-16">
      <Typography align="center" color="muted" type="body-sm">
        {_('VS9ORm' /* New topics are on their way */)}
      </Typography>
    </View>
  );
}
