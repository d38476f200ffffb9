import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { useSession } from '@/data/session';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { getAuthLoginHref } from './login-link';

/** For screens that only a signed-in user may see: a guest is sent to sign-in and then back here. */
export function useAuthenticatedRoute(
  returnTo: string,
): 'resolving' | 'authenticated' | 'redirecting' {
  // Before the redirect below: its focus step frees the lock that the opening of this screen took.
  const navigation = useGuardedNavigation();
  const { data, isPending } = useSession();
  const state = isPending ? 'resolving' : data?.user.id ? 'authenticated' : 'redirecting';
  // Only while focused, because the router replaces whatever screen is on top.
  useFocusEffect(
    useCallback(() => {
      if (state === 'redirecting') navigation.replace(getAuthLoginHref(returnTo));
    }, [state, returnTo, navigation]),
  );
  return state;
}
