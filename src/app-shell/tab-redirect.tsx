import { type Href, useFocusEffect } from 'expo-router';

import { openTab } from '@/navigation/open-tab';

/** Stands at an address that only leads to a tab. The router's own would mount the tabs again. */
function TabRedirect({ href }: { href: Href }) {
  useFocusEffect(() => openTab(href));
  return null;
}

export const AppLaunchRedirect = () => <TabRedirect href="/" />;
export const CreateRedirect = () => <TabRedirect href="/profile" />;
