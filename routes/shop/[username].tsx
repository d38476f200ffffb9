import { Redirect } from 'expo-router';

import { useRouteParams } from '../../src/navigation/route-params';

export default function ShopRoute() {
  const { username } = useRouteParams();
  if (!username) return <Redirect href="/" />;
  return (
    <Redirect
      href={{ pathname: '/gallery/author/[username]', params: { username, section: 'products' } }}
    />
  );
}
