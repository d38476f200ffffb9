import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { useCreatorGrowthPopupActive } from './growth-popup-flag';

/** Hides the app from screen readers while a campaign pop-up covers it. */
export function CreatorGrowthAccessibilityBoundary({ children }: PropsWithChildren) {
  return (
    <View
      aria-hidden={useCreatorGrowthPopupActive()}
      className="flex-1"
      testID="creator-growth-accessibility-boundary"
    >
      {children}
    </View>
  );
}
