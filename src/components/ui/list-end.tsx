import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Typography } from './typography';

/** Stands under the last row of what has nothing more to load. */
export function ListEnd() {
  const { _ } = useLingui();
  const text = _('FPIb9I' /* No more items */);
  return (
    <View
      accessibilityLabel={text}
      accessible
      className="flex-row items-center justify-center gap-3 py-6"
    >
      <View className="h-px w-8 bg-border" />
      <Typography className="text-xs text-tertiary-foreground">{text}</Typography>
      <View className="h-px w-8 bg-border" />
    </View>
  );
}

/** In its place while the next page is on the way. */
export function LoadingMore() {
  const { _ } = useLingui();
  return (
    <Typography align="center" className="py-6 text-xs text-tertiary-foreground">
      {_('E0Ziad' /* Loading more... */)}
    </Typography>
  );
}
