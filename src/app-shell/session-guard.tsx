import { type ReactNode, useEffect, useRef } from 'react';

import { getAuthLoginHref } from '@/features/auth/login-link';
import { useSession } from '@/features/auth/session';
import { usePushAccountSync } from '@/features/notifications/push-registration';

import { useGuardedNavigation } from './guarded-navigation';

/** Sends people to sign-in whose session, in use while offline, turns out to have ended. */
export function SessionGuard({ children }: { children: ReactNode }) {
  usePushAccountSync();
  const { data, isCached, isOffline } = useSession();
  const navigation = useGuardedNavigation();
  const wasUsedOffline = useRef(false);
  useEffect(() => {
    if (isCached) wasUsedOffline.current = true;
    if (!wasUsedOffline.current || isOffline || data) return;
    wasUsedOffline.current = false;
    navigation.push(getAuthLoginHref(undefined, 'expired'));
  }, [data, isCached, isOffline, navigation]);
  return children;
}
