import { router } from 'expo-router';

import { INVITE_CODE_PATH, type RouterDestination } from './app-links';
import { openTab } from './open-tab';

type How = 'push' | 'replace';

/** Opens where an app link leads, above the current screen or in its place. */
export function openLink(destination: RouterDestination, how: How = 'push'): void {
  // The screens of the tabs exist already, below the current one.
  if (destination.pathname.startsWith('/(tabs)')) openTab(destination);
  else router[how](destination);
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
