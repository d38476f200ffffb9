import { useLingui } from '@lingui/react';
import { BagIcon } from 'phosphor-react-native/src/icons/Bag';
import { useEffect } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { PillAction } from '@/components/ui/pill-action';
import { PLACES_OF_PRODUCTS } from '@/data/query-scopes';
import { refreshQueries } from '@/data/write';
import { useGoBack } from '@/navigation/go-back';

import { FloatingBack } from './floating-back';

export function ProductLoadError({ onRetry }: { onRetry: () => Promise<unknown> }) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <AppBar>
        <BackAction onPress={useGoBack()} />
      </AppBar>
      <LoadError
        description={_('rvGsgQ' /* Check your connection, or … */)}
        onRetry={onRetry}
        retryLabel={_('YvXpzm' /* Try again */)}
        title={_('x7M1BJ' /* Couldn't load this product */)}
      />
    </View>
  );
}

/**
 * For a product that is gone: trying again would not bring it back. The lists that led to it have to
 * let go of it.
 */
export function ProductNotFound() {
  const { _ } = useLingui();
  useEffect(() => void refreshQueries(PLACES_OF_PRODUCTS), []);
  return (
    <View className="flex-1 bg-background">
      <EmptyState
        description={_('4BBu2i' /* This product may have been removed or delisted */)}
        icon={BagIcon}
        title={_('8_pFBt' /* Product Not Found */)}
      >
        <PillAction onPress={useGoBack()} variant="primary">
          {_('SmBcVU' /* Back */)}
        </PillAction>
      </EmptyState>
      <FloatingBack />
    </View>
  );
}
