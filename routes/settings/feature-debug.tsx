import { Redirect } from 'expo-router';

import { withScreenTheme } from '@/components/ui/screen-theme';
import { CreatorFeatureDebugScreen } from '@/features/feature-debug/creator-feature-debug-screen';
import { SHOWS_UI_CATALOG } from '@/lib/config';

const FeatureDebugRoute = () =>
  SHOWS_UI_CATALOG ? <CreatorFeatureDebugScreen /> : <Redirect href="/settings" />;

export default withScreenTheme(FeatureDebugRoute, 'dark');
