import { type Href, router } from 'expo-router';

import { hasUnsavedScreen } from '@/lib/restart-hold';

import { INVITE_CODE_PATH, type RouterDestination } from './app-links';
import { askToLeave } from './leave-question';
import { openTab } from './open-tab';
import { refreshFrontScreen } from './refresh-on-focus';
import { leadsTo, leadsToTabs, rootStack, topScreen } from './top-screen';

type How = 'push' | 'replace';

/**
 * Opens where an app link leads, above the current screen or in its place. No page lies twice in a
 * row: going back from it would seem to do nothing.
 */
export function openLink(href: Href, how: How = 'push'): void {
  const screens = rootStack()?.routes ?? [];
  if (leadsToTabs(href)) openTabByLink(href);
  else if (!leadsTo(href, screens.at(how === 'push' ? -1 : -2))) router[how](href);
  else if (how === 'push') refreshFrontScreen();
  else router.back();
}

/** The tabs lie below all other screens, which close on the way to them. */
function openTabByLink(href: Href): void {
  const losesInput = hasUnsavedScreen() && topScreen()?.name !== '(tabs)';
  if (losesInput) askToLeave(() => openTab(href));
  else openTab(href);
}

let chosenCode: string | undefined;

/** Opens a link that the user scanned, copied or tapped in a page of ours. */
export function openChosenLink(destination: RouterDestination, how?: How): void {
  const isInvitation = destination.pathname === INVITE_CODE_PATH;
  chosenCode = isInvitation ? destination.params?.code : undefined;
  openLink(destination, how);
}

/**
 * Whether the screen of an invitation binds its code by itself: once for each that the user chose.
 * No parameter can say so, because any app and any page on the web can open a path of ours.
 */
export function mayBindByItself(code: string): boolean {
  const isChosen = code !== '' && code === chosenCode;
  chosenCode = undefined;
  return isChosen;
}
