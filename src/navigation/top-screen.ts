import type { Href } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';

import { settleWithin } from '@/lib/time-limit';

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

const LONGEST_OPENING_MS = 5000;

/**
 * Waits until the screen of this name, which is just opening, has closed again. It can also stay open
 * below another of its name, where the same has been done: `isDone` tells.
 */
export async function endOfVisit(name: string, isDone: () => boolean): Promise<void> {
  const isOpen = () => rootStack()?.routes.some((route) => route.name === name) ?? false;
  const until = (isMet: () => boolean) =>
    new Promise<void>((resolve) => {
      if (isMet()) return resolve();
      const stop = store.navigationRef.addListener('state', () => {
        if (!isMet()) return;
        stop();
        resolve();
      });
    });
  await settleWithin(LONGEST_OPENING_MS, until(isOpen));
  await until(() => !isOpen() || (topScreen()?.name !== name && isDone()));
}

type Route = { name: string; params?: object };

const targetOf = (href: Href): Route | undefined =>
  store.getStateForHref(href)?.routes[0]?.state?.routes.at(-1);

export const leadsToTabs = (href: Href): boolean => targetOf(href)?.name === '(tabs)';

/** They say that a link came from outside, and whose the content is, but not what the screen shows. */
const ASIDES = ['_open', 'owner'];

/** Whether a link leads to this screen of the root stack, whatever else the screen was opened with. */
export function leadsTo(href: Href, screen: Route | undefined): boolean {
  const target = targetOf(href);
  if (!target || target.name !== screen?.name) return false;
  return Object.entries(target.params ?? {}).every(
    ([name, value]) => ASIDES.includes(name) || Reflect.get(screen.params ?? {}, name) === value,
  );
}

/**
 * Whether the way back to a link ends at a screen of the same kind that shows something else. The
 * router would then give that screen the link's parameters, and not open another.
 */
export function wouldTurnInto(href: Href): boolean {
  const name = targetOf(href)?.name;
  const screen = rootStack()?.routes.findLast((route) => route.name === name);
  return screen !== undefined && name !== '(tabs)' && !leadsTo(href, screen);
}

/** The current path, decoded and without route groups, without listening for its changes. */
export const currentPathname = () => store.getRouteInfo().pathname;
