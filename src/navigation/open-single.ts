import { store } from 'expo-router/build/global-state/router-store';
import { CommonActions } from 'expo-router/react-navigation';

import type { RouterDestination } from './app-links';
import { openLink } from './open-link';
import { leadsTo, rootStack, topScreen } from './top-screen';

/**
 * Opens a screen that is open at most once for each set of parameters. A covered one leaves the
 * stack, because the router's own way of moving it up can leave the tabs dead to touch on Android.
 */
export function openSingle(destination: RouterDestination): void {
  const stack = rootStack();
  const copy = stack?.routes.find((route) => leadsTo(destination, route));
  if (stack && copy && copy.key !== topScreen()?.key) {
    const routes = stack.routes.filter((route) => route !== copy);
    const reset = CommonActions.reset({ ...stack, routes, index: routes.length - 1 } as never);
    store.navigationRef.dispatch({ ...reset, target: stack.key });
  }
  openLink(destination);
}
