import { Redirect } from 'expo-router';

import { withScreenTheme } from '@/components/ui/screen-theme';

function RedirectRoute() {
  return <Redirect href="/settings" />;
}

export default withScreenTheme(RedirectRoute, 'dark');
