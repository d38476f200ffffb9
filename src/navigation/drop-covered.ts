import type { Href } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { CommonActions } from 'expo-router/react-navigation';

import { leadsTo, rootStack, topScreen } from './top-screen';

/** Takes a screen that others cover out of the stack, so that "back" does not lead there. */
export function dropCovered(href: Href): void {
  const stack = rootStack();
  const covered = stack?.routes.find((route) => leadsTo(href, route));
  if (!stack || !covered || covered.key === topScreen()?.key) return;
  const routes = stack.routes.filter((route) => route !== covered);
  const reset = CommonActions.reset({ ...stack, routes, index: routes.length - 1 } as never);
  store.navigationRef.dispatch({ ...reset, target: stack.key });
}
