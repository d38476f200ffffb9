import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { useCreatorGrowthPopupActive } from './growth-popup-flag';

/**
 * Hides the app from screen readers while a campaign pop-up covers it. Without `collapsable`, Android
 * has this view only meanwhile, and moves all screens into it and out again.
 */
export function CreatorGrowthAccessibilityBoundary({ children }: PropsWithChildren) {
  return (
    <View
      aria-hidden={useCreatorGrowthPopupActive()}
      className="flex-1"
      collapsable={false}
      testID="creator-growth-accessibility-boundary"
    >
      {children}
    </View>
  );
}
