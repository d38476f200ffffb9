import { useFocusEffect } from 'expo-router';

import { openTab } from '@/navigation/open-tab';
import { openLink } from '@/navigation/open-link';
import { useDeepLinkOpenTracking } from '@/navigation/open-tracking';
import { useRouteParams } from '@/navigation/route-params';

/** Links to shops lead to their owners' pages. */
export function ShopRedirect() {
  const { username } = useRouteParams();
  useDeepLinkOpenTracking('shop', { username });
  useFocusEffect(() => {
    if (!username) return openTab('/');
    const params = { username, section: 'products' };
    openLink({ pathname: '/gallery/author/[username]', params }, 'replace');
  });
  return null;
}
