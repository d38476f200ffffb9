import '@/components/ui/kit-setup';
import '@/global.css';

import { Stack } from 'expo-router';
import { Uniwind } from 'uniwind';

import { DesignProviders } from '@/components/ui/design-providers';

Uniwind.setTheme('dark');

export default function CardsLayout() {
  return (
    <DesignProviders>
      <Stack screenOptions={{ headerShown: false }} />
    </DesignProviders>
  );
}
