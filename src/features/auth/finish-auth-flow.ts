import { type ImperativeRouter, useNavigation, useRouter } from 'expo-router';
import { useCallback } from 'react';

import { safeReturnPath } from '@/navigation/return-path';
import { currentPathname, topScreen, wouldTurnInto } from '@/navigation/top-screen';

type RootStack = {
  getState: () => { index: number; routes: { key: string; name: string }[] };
  canGoBack: () => boolean;
  goBack: () => void;
};

let origin: { routeKey?: string; pathname: string } | null = null;

/** Remembers the screen from which sign-in opens. */
export function noteSignInOrigin(): void {
  const top = topScreen();
  // A second tap can still reach that screen while sign-in slides over it.
  if (top?.name !== '(auth)') origin = { routeKey: top?.key, pathname: currentPathname() };
}

let laterWish: string | undefined;

/**
 * For a link to a page that needs an account, while sign-in is open: what has been typed there stays,
 * and it ends on that page. Undefined once sign-in has closed.
 */
export function leadSignInTo(path: string | undefined): void {
  laterWish = path;
}

/** The last step of every sign-in and binding screen: back to what the person was doing. */
export function finishAuthFlow(
  router: Pick<ImperativeRouter, 'dismissTo' | 'replace'>,
  rootStack: RootStack,
  redirect: string | undefined,
): void {
  const { index, routes } = rootStack.getState();
  // The person has left sign-in while the server was still answering.
  if (routes[index]?.name !== '(auth)') return;
  const path = safeReturnPath(laterWish ?? redirect);
  if (path && !leadsToOrigin(path, routes[index - 1]?.key)) {
    // Going back to another page of the same kind would put this one into its place, and what has
    // been typed there would be saved here.
    if (wouldTurnInto(path)) router.replace(path);
    else router.dismissTo(path);
  } else if (rootStack.canGoBack()) rootStack.goBack();
  else router.dismissTo('/');
}

/** Closing sign-in is then enough, and the screen below keeps all of its parameters. */
function leadsToOrigin(path: string, keyBelow: string | undefined): boolean {
  if (!keyBelow || keyBelow !== origin?.routeKey) return false;
  const pathname = path.replace(/[?#].*$/, '').replace(/\/\([^/]+\)/g, '');
  return decodeURIComponent(pathname || '/') === origin.pathname;
}

export function useFinishAuthFlow(): (redirect: string | undefined) => void {
  const router = useRouter();
  const rootStack = useNavigation('/') as unknown as RootStack;
  return useCallback(
    (redirect) => finishAuthFlow(router, rootStack, redirect),
    [router, rootStack],
  );
}
