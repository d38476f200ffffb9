import { Stack } from 'expo-router';
import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useRef } from 'react';

import { getViewerId } from '@/data/session';
import { PageStack } from '@/navigation/page-stack';

import { useNoteSignInEnd } from './authenticated-route';
import { useFinishAuthFlow } from './finish-auth-flow';

export function AuthLayout() {
  useNoteSignInEnd();
  useLeaveAfterSignInElsewhere();
  return (
    <PageStack>
      <Stack.Screen name="login" />
      <Stack.Screen name="sms-login" options={{ animation: 'none' }} />
      <Stack.Screen name="password-login" />
      <Stack.Screen name="verify-code" />
      <Stack.Screen name="email-login" />
      <Stack.Screen name="bind-phone" options={{ gestureEnabled: false }} />
      <Stack.Screen name="bind-verify-code" />
      <Stack.Screen name="legal-doc/[slug]" />
    </PageStack>
  );
}

/** A link can open a screen above sign-in, from which the user signs in as well and then comes back. */
function useLeaveAfterSignInElsewhere(): void {
  const finish = useFinishAuthFlow();
  const wasLeftByGuest = useRef(false);
  useFocusEffect(
    useCallback(() => {
      // A browser has not yet ended the step back that led here, and would go one too far.
      if (wasLeftByGuest.current && getViewerId()) setTimeout(() => finish(undefined), 0);
      return () => {
        wasLeftByGuest.current = !getViewerId();
      };
    }, [finish]),
  );
}
