import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

/** Will hide the app from screen readers while a campaign pop-up covers it. */
export function CreatorGrowthAccessibilityBoundary({ children }: PropsWithChildren) {
  return <View className="flex-1">{children}</View>;
}
