import { type Href, router } from 'expo-router';

import { topScreen } from './top-screen';

/**
 * Opens a screen of the tabs. The router's other ways would mount a second set of tabs from a
 * screen above them, or do nothing within them.
 */
export function openTab(href: Href): void {
  if (topScreen()?.name === '(tabs)') router.navigate(href);
  else router.dismissTo(href);
}
