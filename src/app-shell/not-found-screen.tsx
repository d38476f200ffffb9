import { useLingui } from '@lingui/react';
import { Stack } from 'expo-router';
import { Pressable, View } from 'react-native';

import { Typography } from '@/components/ui/typography';

import { openTab } from './open-tab';

export function NotFoundScreen() {
  const { _ } = useLingui();
  return (
    <View className="flex-1 items-center justify-center gap-4 bg-background p-panel-inset">
      <Stack.Screen options={{ title: _('IgAitE' /* Page not found */) }} />
      <Typography className="text-center text-base text-foreground">
        {_('3HeODX' /* This page doesn't exist. */)}
      </Typography>
      <Pressable
        className="min-h-12 justify-center px-4 active:opacity-pressed"
        role="link"
        onPress={() => openTab('/')}
      >
        <Typography className="text-base font-semibold text-link">
          {_('DZ5NHo' /* Back to Home */)}
        </Typography>
      </Pressable>
    </View>
  );
}
