import { Redirect } from 'expo-router';

import { useDeepLinkOpenTracking } from '@/navigation/open-tracking';
import { useRouteParams } from '@/navigation/route-params';

/** Links to shops lead to their owners' pages. */
export function ShopRedirect() {
  const { username } = useRouteParams();
  useDeepLinkOpenTracking('shop', { username });
  if (!username) return <Redirect href="/" />;
  return (
    <Redirect
      href={{ pathname: '/gallery/author/[username]', params: { username, section: 'products' } }}
    />
  );
}
