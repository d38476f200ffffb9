import { useLingui } from '@lingui/react';
import { ImageBrokenIcon } from 'phosphor-react-native/src/icons/ImageBroken';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';

/** In place of a page whose post or work is gone. */
export function DetailNotFound() {
  const { _ } = useLingui();
  return (
    <View className="flex-1 justify-center bg-background">
      <EmptyState icon={ImageBrokenIcon} title={_('X0fX9J' /* This content can't be found */)} />
    </View>
  );
}

export function DetailLoadError({ onRetry }: { onRetry: () => unknown }) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 justify-center bg-background">
      <LoadError onRetry={onRetry} title={_('ACUvQ3' /* Loading failed */)} />
    </View>
  );
}
