import { store } from 'expo-router/build/global-state/router-store';

/** The screens above each other, the tabs among them as one. */
export function rootStack() {
  // The router wraps the root layout's own stack in one more navigator.
  const root = store.navigationRef?.isReady() ? store.navigationRef.getRootState() : undefined;
  return root?.routes[root.index]?.state;
}

/** The route on top of the root stack, for code outside components too. */
export function topScreen(): { key: string; name: string } | null {
  const stack = rootStack();
  const top = stack?.routes[stack.index ?? stack.routes.length - 1];
  return top?.key ? { key: top.key, name: top.name } : null;
}

/** The current path, decoded and without route groups, without listening for its changes. */
export const currentPathname = () => store.getRouteInfo().pathname;
