/** For this long after a navigation, every other one in the app counts as a repeated tap. */
export const NAVIGATION_LOCK_MS = 500;

let lockedAt: number | null = null;

/** False means that another navigation is under way: give up, and do not try again. */
export function tryLockNavigation(): boolean {
  if (isWithin(lockedAt, NAVIGATION_LOCK_MS)) return false;
  lockedAt = Date.now();
  return true;
}

export function releaseNavigationLock(): void {
  lockedAt = null;
}

/** A time ahead of now comes from a clock that was set back, and holds nothing. */
export function isWithin(since: number | null, durationMs: number): boolean {
  if (since === null) return false;
  const age = Date.now() - since;
  return age >= 0 && age < durationMs;
}
