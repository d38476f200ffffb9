import { router } from 'expo-router';
import { useFocusEffect, useNavigation } from 'expo-router/react-navigation';
import { useCallback, useEffect, useRef } from 'react';

import { hasSignedOutHere, useSession } from '@/data/session';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { openTab } from '@/navigation/open-tab';
import { rootStack } from '@/navigation/top-screen';

import { leadSignInTo, noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/** A screen that gains focus so soon after sign-in has closed was below it. */
const RETURN_MS = 500;
/** On a slow network, the app may learn only this late that the session has ended. */
const LATE_WORD_MS = 20_000;

let signInClosedAt: number | null = null;

/** Runs for as long as sign-in is open, so that nobody who leaves it is asked again at once. */
export function useNoteSignInEnd(): void {
  useEffect(
    () => () => {
      signInClosedAt = steadyNow();
      leadSignInTo(undefined);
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
  // Has to stand before the redirect below: when the screen gains focus, this hook frees the lock that
  // its opening took, and the redirect needs that lock.
  const navigation = useGuardedNavigation();
  const screen = useNavigation();
  const { data, isPending } = useSession();
  const state = isPending ? 'resolving' : data?.user.id ? 'authenticated' : 'redirecting';
  const wasSignedIn = useRef(false);
  const returnedAt = useRef<number | null>(null);
  // Only while focused, because the router replaces whatever screen is on top.
  useFocusEffect(
    useCallback(() => {
      if (isWithin(signInClosedAt, RETURN_MS)) returnedAt.current = steadyNow();
      if (state === 'authenticated') wasSignedIn.current = true;
      if (state !== 'redirecting') return;
      // Asks the screen itself: right after a link from outside, the root stack names the page before.
      const isTab = screen.getState()?.type === 'tab';
      if (isWithin(returnedAt.current, LATE_WORD_MS)) {
        returnedAt.current = null;
        // The next one below may need an account as well.
        signInClosedAt = steadyNow();
        if (isTab || !router.canGoBack()) openTab('/');
        else router.back();
      } else if (wasSignedIn.current || isTab) {
        // What has been typed is still there after signing in, and so are the other tabs.
        noteSignInOrigin();
        const hasExpired = wasSignedIn.current && !hasSignedOutHere();
        // Without a path, sign-in leads back here, also where `returnTo` is the way in for guests.
        const path = isTab ? returnTo : undefined;
        navigation.push(getAuthLoginHref(path, hasExpired ? 'expired' : undefined));
      } else if (rootStack()?.routes.at(-2)?.name === '(auth)') {
        leadSignInTo(returnTo);
        router.back();
      } else {
        navigation.replace(getAuthLoginHref(returnTo));
      }
    }, [state, returnTo, navigation, screen]),
  );
  return state;
}
