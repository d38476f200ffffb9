import { Stack } from 'expo-router';

import { NAVIGATION_SCREEN_OPTIONS } from '@/app-shell/screen-options';

export function AuthLayout() {
  return <Stack screenOptions={NAVIGATION_SCREEN_OPTIONS.page} />;
}
