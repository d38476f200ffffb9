import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { CommonActions } from 'expo-router/react-navigation';

import type { RouterDestination } from './app-links';
import { rootStack, topScreen } from './top-screen';

/**
 * Opens a screen that is open at most once for each set of parameters. A covered one leaves the
 * stack, because the router's own way of moving it up can leave the tabs dead to touch on Android.
 */
export function openSingle({ pathname, params = {} }: RouterDestination): void {
  const stack = rootStack();
  const isSame = ({ name, params: given }: { name: string; params?: object }) =>
    `/${name}` === pathname &&
    Object.entries(params).every(([key, value]) => Reflect.get(given ?? {}, key) === value);
  const copy = stack?.routes.find(isSame);
  if (copy?.key && copy.key === topScreen()?.key) return;
  if (stack && copy) {
    const routes = stack.routes.filter((route) => route !== copy);
    const reset = CommonActions.reset({ ...stack, routes, index: routes.length - 1 } as never);
    store.navigationRef.dispatch({ ...reset, target: stack.key });
  }
  router.push({ pathname, params });
}
