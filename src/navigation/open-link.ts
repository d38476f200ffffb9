import { router } from 'expo-router';

import type { RouterDestination } from './app-links';
import { openTab } from './open-tab';

/** Opens where an app link leads, above the current screen or in its place. */
export function openLink(destination: RouterDestination, how: 'push' | 'replace' = 'push'): void {
  // The screens of the tabs exist already, below the current one.
  if (destination.pathname.startsWith('/(tabs)')) openTab(destination);
  else router[how](destination);
}
