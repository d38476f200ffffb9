import { Redirect } from 'expo-router';

import { CreatorFeatureDebugPreviewScreen } from '@/features/feature-debug/creator-feature-debug-preview-screen';
import { SHOWS_UI_CATALOG } from '@/lib/config';

export default function FeatureDebugPreviewRoute() {
  return SHOWS_UI_CATALOG ? <CreatorFeatureDebugPreviewScreen /> : <Redirect href="/settings" />;
}
