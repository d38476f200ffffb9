import { type ReactNode, useLayoutEffect, useRef } from 'react';

import { useSession } from '@/data/session';
import { getAuthLoginHref } from '@/features/auth/login-link';
import { usePushAccountSync } from '@/features/notifications/push-registration';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { topScreen } from '@/navigation/top-screen';

/** Sends people to sign-in whose session, in use while offline, turns out to have ended. */
export function SessionGuard({ children }: { children: ReactNode }) {
  usePushAccountSync();
  const { data, isCached, isOffline } = useSession();
  const navigation = useGuardedNavigation();
  const wasUsedOffline = useRef(false);
  // Before the screens' own effects: one that needs an account would open sign-in without the reason.
  useLayoutEffect(() => {
    if (isCached) wasUsedOffline.current = true;
    if (!wasUsedOffline.current || isOffline || data) return;
    wasUsedOffline.current = false;
    // Whoever noticed first has opened sign-in already, and knows the way back.
    if (topScreen()?.name !== '(auth)') navigation.push(getAuthLoginHref(undefined, 'expired'));
  }, [data, isCached, isOffline, navigation]);
  return children;
}
