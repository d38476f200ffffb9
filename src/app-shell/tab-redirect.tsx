import { type Href, router, useFocusEffect } from 'expo-router';

import { hasUnsavedScreen } from '@/lib/restart-hold';
import { openTab } from '@/navigation/open-tab';

/** Stands at an address that only leads to a tab. The router's own would mount the tabs again. */
function TabRedirect({ href }: { href: Href }) {
  useFocusEffect(() => {
    // Opening a tab closes all screens above, and with them what somebody is writing there.
    if (hasUnsavedScreen() && router.canGoBack()) router.back();
    else openTab(href);
  });
  return null;
}

export const AppLaunchRedirect = () => <TabRedirect href="/" />;
export const CreateRedirect = () => <TabRedirect href="/profile" />;
