import { useMemo } from 'react';

import { recoverSession, useSession } from '@/data/session';
import { isUnauthorizedError } from '@/lib/api-errors';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { topScreen } from '@/navigation/top-screen';

import { noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/**
 * Runs actions that need an account: a guest is sent to sign-in and comes back to `redirect`, as a
 * rule the screen's own path.
 */
export function useAuthActionGate(redirect?: string) {
  const { data, isPending } = useSession();
  const navigation = useGuardedNavigation();
  const status = isPending ? 'resolving' : data?.user.id ? 'authenticated' : 'guest';
  return useMemo(() => {
    const openSignIn = () => {
      // A screen below can notice the same, and must not lead back to itself.
      if (topScreen()?.name === '(auth)') return;
      noteSignInOrigin();
      navigation.push(getAuthLoginHref(redirect));
    };
    return {
      status,
      /**
       * Tells whether the action ran, or without one, whether somebody is signed in. While that is
       * still unknown, a tap does nothing.
       */
      run(action?: () => void): boolean {
        if (status === 'authenticated') action?.();
        else if (status === 'guest') openSignIn();
        return status === 'authenticated';
      },
      /** True when the failure was an ended session: sign-in is open, and there is nothing to show. */
      recoverAuthentication(error: unknown): boolean {
        const isEnded = isUnauthorizedError(error);
        if (isEnded) recoverSession(redirect);
        return isEnded;
      },
    } as const;
  }, [status, redirect, navigation]);
}
