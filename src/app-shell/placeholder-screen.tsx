import { useLingui } from '@lingui/react';
import { usePathname, useRouter, useSegments } from 'expo-router';
import { PencilRulerIcon } from 'phosphor-react-native/src/icons/PencilRuler';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';
import { Typography } from '@/components/ui/typography';

import { openTab } from '@/navigation/open-tab';
import { useRouteParams } from '@/navigation/route-params';

/** Stands in for a screen that is not built yet. A small note tells how it was opened. */
export function PlaceholderScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { top } = useSafeAreaInsets();
  const isTab = useSegments()[0] === '(tabs)';
  const pathname = usePathname();
  const params = Object.entries(useRouteParams()).map(([name, value]) => `${name}: ${value}`);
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
      <Typography align="center" className="p-4 text-xs text-tertiary-foreground">
        {[pathname, ...params].join('\n')}
      </Typography>
    </View>
  );
}
