import { type Href, useRouter } from 'expo-router';
import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useRef } from 'react';

import { getLogger } from '@/lib/logger';
import { isWithin, steadyNow } from '@/lib/steady-clock';

import { releaseNavigationLock, tryLockNavigation } from './navigation-lock';

/** A component that has navigated waits this long, unless its screen gains focus before. */
const COMPONENT_NAVIGATION_LOCK_CEILING_MS = 3000;

const logger = getLogger('NAVIGATION');
const probeLogger = getLogger('NAV_PROBE');

type Navigate = (href: Href) => void;
export type GuardedNavigation = Record<'push' | 'navigate' | 'replace' | 'dismissTo', Navigate>;

/** The router's ways to another screen, of which a double tap takes only one. */
export function useGuardedNavigation(): GuardedNavigation {
  const router = useRouter();
  const navigatedAt = useRef<number | null>(null);
  useFocusEffect(
    // By hand, because another function would free the lock before its time.
    useCallback(() => {
      navigatedAt.current = null;
      releaseNavigationLock();
    }, []),
  );
  const guard =
    (navigate: Navigate): Navigate =>
    (href) => {
      const isRepeat = isWithin(navigatedAt.current, COMPONENT_NAVIGATION_LOCK_CEILING_MS);
      if (isRepeat || !tryLockNavigation()) {
        logger.debug('重复导航已忽略', href);
        return;
      }
      navigatedAt.current = steadyNow();
      markNavigationStart(href);
      navigate(href);
    };
  return {
    push: guard(router.push),
    navigate: guard(router.navigate),
    replace: guard(router.replace),
    dismissTo: guard(router.dismissTo),
  };
}

let pendingTransition: { startedAt: number; destination: string } | null = null;

export function markNavigationStart(href: Href): void {
  const destination = typeof href === 'string' ? href : JSON.stringify(href);
  pendingTransition = { startedAt: Date.now(), destination };
}

/** How long the last navigation took to come to rest, in milliseconds. */
export function markNavigationSettled(): number | null {
  if (!pendingTransition) return null;
  const { startedAt, destination } = pendingTransition;
  pendingTransition = null;
  const elapsedMs = Date.now() - startedAt;
  probeLogger.debug('转场窗口', { elapsedMs, destination });
  return elapsedMs;
}
