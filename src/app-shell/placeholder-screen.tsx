import { useLingui } from '@lingui/react';
import { useRouter, useSegments } from 'expo-router';
import { PencilRulerIcon } from 'phosphor-react-native/src/icons/PencilRuler';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';

import { openTab } from '@/navigation/open-tab';

/** Stands in for a screen that is not built yet. */
export function PlaceholderScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { top } = useSafeAreaInsets();
  const isTab = useSegments()[0] === '(tabs)';
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      {!isTab && (
        <AppBar>
          <BackAction onPress={router.back} />
        </AppBar>
      )}
      <View className="flex-1 justify-center">
        <EmptyState icon={PencilRulerIcon} title={_('a4Ta_V' /* Coming soon */)}>
          <PillAction role="link" onPress={() => openTab('/')}>
            {_('DZ5NHo' /* Back to Home */)}
          </PillAction>
        </EmptyState>
      </View>
    </View>
  );
}
