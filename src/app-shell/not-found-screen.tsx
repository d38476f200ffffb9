import { useLingui } from '@lingui/react';
import { Stack } from 'expo-router';
import { SignpostIcon } from 'phosphor-react-native/src/icons/Signpost';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';

import { openTab } from '@/navigation/open-tab';

export function NotFoundScreen() {
  const { _ } = useLingui();
  return (
    <View className="flex-1 justify-center bg-background">
      <Stack.Screen options={{ title: _('IgAitE' /* Page not found */) }} />
      <EmptyState icon={SignpostIcon} title={_('3HeODX' /* This page doesn't exist. */)}>
        <PillAction role="link" onPress={() => openTab('/')}>
          {_('DZ5NHo' /* Back to Home */)}
        </PillAction>
      </EmptyState>
    </View>
  );
}
