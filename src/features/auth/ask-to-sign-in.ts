import { router } from 'expo-router';

import { hushErrors } from '@/components/ui/toast';
import { getWorkOwnerId } from '@/data/unfinished-work';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { NAVIGATION_LOCK_MS, tryLockNavigation } from '@/navigation/navigation-lock';
import { topScreen } from '@/navigation/top-screen';

import { noteSignInOrigin } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';

/**
 * Opens sign-in above the screen in front, which it leads back to, or to `returnTo`. Whoever has
 * been signed in until now reads there that the session has expired.
 */
export function askToSignIn(returnTo?: string): void {
  // Sign-in says why nothing came of the action.
  hushErrors();
  openSignIn(returnTo);
}

let openedAt: number | null = null;

function openSignIn(returnTo?: string): void {
  // Several calls can fail for the same reason.
  if (isWithin(openedAt, NAVIGATION_LOCK_MS) || topScreen()?.name === '(auth)') return;
  if (!tryLockNavigation()) {
    // Another screen is just opening.
    setTimeout(() => openSignIn(returnTo), NAVIGATION_LOCK_MS);
    return;
  }
  openedAt = steadyNow();
  noteSignInOrigin();
  router.push(getAuthLoginHref(returnTo, getWorkOwnerId() ? 'expired' : undefined));
}
