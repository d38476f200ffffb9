import { NavigationBar } from 'expo-navigation-bar';

/** Shows the system's back and home buttons, light ones on a dark screen and dark ones on a light. */
export function showNavigationBar(buttons: 'light' | 'dark'): void {
  NavigationBar.setHidden(false);
  NavigationBar.setStyle(buttons);
}
