import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useRef } from 'react';

import { useSession } from '@/data/session';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/** For screens that only a signed-in user may see: a guest is sent to sign-in and then back here. */
export function useAuthenticatedRoute(
  returnTo: string,
): 'resolving' | 'authenticated' | 'redirecting' {
  // Before the redirect below: its focus step frees the lock that the opening of this screen took.
  const navigation = useGuardedNavigation();
  const { data, isPending } = useSession();
  const state = isPending ? 'resolving' : data?.user.id ? 'authenticated' : 'redirecting';

  const isInUse = useRef(false);
  useFocusEffect(useCallback(() => () => void (isInUse.current = false), []));
  // Only while focused, because the router replaces whatever screen is on top.
  useFocusEffect(
    useCallback(() => {
      if (state === 'authenticated') isInUse.current = true;
      if (state !== 'redirecting') return;
      if (isInUse.current) {
        // The session has ended under the user's hands, and what was typed here must outlast that.
        noteSignInOrigin();
        navigation.push(getAuthLoginHref(returnTo, 'expired'));
      } else navigation.replace(getAuthLoginHref(returnTo));
    }, [state, returnTo, navigation]),
  );
  return state;
}
