import { router } from 'expo-router';

import { hushErrors, showError } from '@/components/ui/toast';
import { getViewerId, trackAccount } from '@/data/session';
import { getWorkOwnerId } from '@/data/unfinished-work';
import { i18n } from '@/lib/i18n/i18n';
import { pause } from '@/lib/pause';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { NAVIGATION_LOCK_MS, tryLockNavigation } from '@/navigation/navigation-lock';
import { endOfVisit, topScreen } from '@/navigation/top-screen';

import { noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/**
 * Opens sign-in above the screen in front, which it leads back to, or to `returnTo`. Whoever has
 * been signed in until now reads there that the session has expired. Tells, once it has closed,
 * whether they are signed in again.
 */
export async function askToSignIn(returnTo?: string): Promise<boolean> {
  const ownerId = getWorkOwnerId();
  const isSameAccount = trackAccount();
  // Sign-in says why nothing came of the action.
  hushErrors();
  await openSignIn(returnTo);
  await endOfVisit('(auth)', () => !isSameAccount());
  const hasSignedIn = !isSameAccount();
  const viewerId = getViewerId();
  const isBack = hasSignedIn && viewerId === ownerId;
  // The new session cannot be read, so what has waited for it is not sent.
  if (hasSignedIn && !viewerId) {
    showError(i18n._('jOW5WY' /* That didn't work. Please try again. */));
  }
  if (!isBack) hushErrors();
  return isBack;
}

let openedAt: number | null = null;

async function openSignIn(returnTo?: string): Promise<void> {
  // Several calls can fail for the same reason.
  if (isWithin(openedAt, NAVIGATION_LOCK_MS) || topScreen()?.name === '(auth)') return;
  if (!tryLockNavigation()) {
    // Another screen is just opening.
    await pause(NAVIGATION_LOCK_MS);
    return openSignIn(returnTo);
  }
  openedAt = steadyNow();
  noteSignInOrigin();
  router.push(getAuthLoginHref(returnTo, getWorkOwnerId() ? 'expired' : undefined));
}
