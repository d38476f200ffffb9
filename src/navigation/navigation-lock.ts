import { isWithin, steadyNow } from '@/lib/steady-clock';

/** For this long after a navigation, every other one in the app counts as a repeated tap. */
export const NAVIGATION_LOCK_MS = 500;

let lockedAt: number | null = null;

/** False means that another navigation is under way: give up, and do not try again. */
export function tryLockNavigation(): boolean {
  if (isWithin(lockedAt, NAVIGATION_LOCK_MS)) return false;
  lockedAt = steadyNow();
  return true;
}

export function releaseNavigationLock(): void {
  lockedAt = null;
}
