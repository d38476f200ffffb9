import { router } from 'expo-router';
import { useFocusEffect, useNavigation } from 'expo-router/react-navigation';
import { useCallback, useEffect, useRef } from 'react';

import { useSession } from '@/data/session';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { openTab } from '@/navigation/open-tab';

import { noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/** A screen that gains focus so soon after sign-in has closed was below it. */
const RETURN_MS = 500;

let signInClosedAt: number | null = null;

/** Runs for as long as sign-in is open, so that nobody who leaves it is asked again at once. */
export function useNoteSignInEnd(): void {
  useEffect(
    () => () => {
      signInClosedAt = steadyNow();
    },
    [],
  );
}

/**
 * For screens that only a signed-in user may see: a guest is sent to sign-in and then back here.
 * Whoever would rather not sign in comes to the next screen below that is open to guests.
 */
export function useAuthenticatedRoute(
  returnTo: string,
): 'resolving' | 'authenticated' | 'redirecting' {
  // Before the redirect below: its focus step frees the lock that the opening of this screen took.
  const navigation = useGuardedNavigation();
  const screen = useNavigation();
  const { data, isPending } = useSession();
  const state = isPending ? 'resolving' : data?.user.id ? 'authenticated' : 'redirecting';
  const wasSignedIn = useRef(false);
  // Only while focused, because the router replaces whatever screen is on top.
  useFocusEffect(
    useCallback(() => {
      if (state === 'authenticated') wasSignedIn.current = true;
      if (state !== 'redirecting') return;
      // Its own word: after a link from outside, the root stack still names the page before.
      const isTab = screen.getState()?.type === 'tab';
      if (isWithin(signInClosedAt, RETURN_MS)) {
        // The next one below may need an account as well.
        signInClosedAt = steadyNow();
        if (isTab || !router.canGoBack()) openTab('/');
        else router.back();
      } else if (wasSignedIn.current || isTab) {
        // What has been typed is still there after signing in, and so are the other tabs.
        noteSignInOrigin();
        navigation.push(getAuthLoginHref(returnTo, wasSignedIn.current ? 'expired' : undefined));
      } else {
        navigation.replace(getAuthLoginHref(returnTo));
      }
    }, [state, returnTo, navigation, screen]),
  );
  return state;
}
