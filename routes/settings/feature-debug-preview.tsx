import { Redirect } from 'expo-router';

import { CreatorFeatureDebugPreviewScreen } from '@/features/creator-preview/creator-feature-debug-preview-screen';
import { SHOWS_UI_CATALOG } from '@/lib/config';

export default function FeatureDebugPreviewRoute() {
  return SHOWS_UI_CATALOG ? <CreatorFeatureDebugPreviewScreen /> : <Redirect href="/settings" />;
}
