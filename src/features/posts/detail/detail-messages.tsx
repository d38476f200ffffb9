import { useLingui } from '@lingui/react';
import { ImageBrokenIcon } from 'phosphor-react-native/src/icons/ImageBroken';
import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { Spinner } from '@/components/ui/spinner';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { refreshQueries } from '@/data/write';
import { placesOfPosts } from '@/features/gallery/keys';
import { useGoBack } from '@/navigation/go-back';

/** With the way back that the page would have. */
function MessagePage({ children }: { children: ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <AppBar>
        <BackAction onPress={useGoBack()} />
      </AppBar>
      {children}
    </View>
  );
}

export function DetailLoading() {
  const { _ } = useLingui();
  return (
    <MessagePage>
      <View
        className="flex-1 items-center justify-center"
        style={{ paddingBottom: APP_BAR_LAYOUT.height }}
      >
        <Spinner />
        <Typography className="mt-3 text-sm text-muted-foreground">
          {_('feQlUW' /* Loading */)}
        </Typography>
      </View>
    </MessagePage>
  );
}

/** In place of a page whose post or work is gone. The lists that led to it have to let go of it. */
export function DetailNotFound() {
  const { _ } = useLingui();
  useEffect(() => void refreshQueries(placesOfPosts()), []);
  return (
    <MessagePage>
      <EmptyState icon={ImageBrokenIcon} title={_('X0fX9J' /* This content can't be found */)} />
    </MessagePage>
  );
}

export function DetailLoadError({ onRetry }: { onRetry: () => unknown }) {
  const { _ } = useLingui();
  return (
    <MessagePage>
      <LoadError onRetry={onRetry} title={_('ACUvQ3' /* Loading failed */)} />
    </MessagePage>
  );
}
