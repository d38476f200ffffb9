import { Stack } from 'expo-router';

import { NAVIGATION_SCREEN_OPTIONS } from '@/navigation/screen-options';

import { useNoteSignInEnd } from './authenticated-route';

export function AuthLayout() {
  useNoteSignInEnd();
  return (
    <Stack screenOptions={NAVIGATION_SCREEN_OPTIONS.page}>
      <Stack.Screen name="login" />
      <Stack.Screen name="sms-login" options={{ animation: 'none' }} />
      <Stack.Screen name="password-login" />
      <Stack.Screen name="verify-code" />
      <Stack.Screen name="email-login" />
      <Stack.Screen name="bind-phone" options={{ gestureEnabled: false }} />
      <Stack.Screen name="bind-verify-code" />
      <Stack.Screen name="legal-doc/[slug]" />
    </Stack>
  );
}
