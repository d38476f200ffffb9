import { store } from 'expo-router/build/global-state/router-store';

/** The route on top of the root stack, for code outside components too. */
export function topScreen(): { key: string; name: string } | null {
  // The router wraps the root layout's own stack in one more navigator.
  const root = store.navigationRef?.isReady() ? store.navigationRef.getRootState() : undefined;
  const stack = root?.routes[root.index]?.state;
  const top = stack?.routes[stack.index ?? stack.routes.length - 1];
  return top?.key ? { key: top.key, name: top.name } : null;
}

/** The current path, decoded and without route groups, without listening for its changes. */
export const currentPathname = () => store.getRouteInfo().pathname;
