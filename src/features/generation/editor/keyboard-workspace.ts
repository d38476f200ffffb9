import { useLayoutEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';

import { useKeyboardMetrics } from '@/platform/keyboard';

/**
 * Keeps the content of a screen above the keyboard. Where the system makes the window smaller for
 * it, only what it still covers is left free.
 */
export function useKeyboardWorkspace() {
  const { visible, height } = useKeyboardMetrics();
  const window = useWindowDimensions();
  const [whole, setWhole] = useState(window);
  // A phone that has been unfolded has less height for good.
  if (window.width !== whole.width || window.height > whole.height) setWhole(window);

  const inset = visible ? Math.max(0, height - (whole.height - window.height)) : 0;
  const animatedInset = useSharedValue(inset);
  useLayoutEffect(() => animatedInset.set(inset), [animatedInset, inset]);
  const workspaceStyle = useAnimatedStyle(() => ({ paddingBottom: animatedInset.get() }));
  return { visible, animatedInset, workspaceStyle };
}
