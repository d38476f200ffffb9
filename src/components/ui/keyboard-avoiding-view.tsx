import { useState } from 'react';
import { type LayoutRectangle, View, type ViewProps } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { useKeyboardMetrics } from '@/platform/keyboard';

export type KeyboardAvoidingViewProps = ViewProps & {
  enabled?: boolean;
};

/**
 * Pads its content by as much of itself as the keyboard covers; the window does not shrink by
 * itself. React Native's own view of this name leaves a gap on Android once the keyboard is gone,
 * because it counts the system bars as a part of it.
 */
export function KeyboardAvoidingView({
  enabled = true,
  style,
  onLayout,
  ...props
}: KeyboardAvoidingViewProps) {
  const { height: windowHeight } = useSafeAreaFrame();
  const keyboard = useKeyboardMetrics();
  const [place, setPlace] = useState<LayoutRectangle>();

  const bottom = place ? place.y + place.height : 0;
  const covered = bottom - (windowHeight - keyboard.height);
  const isPadded = enabled && keyboard.visible && covered > 0;
  return (
    <View
      style={[style, isPadded && { paddingBottom: covered }]}
      onLayout={(event) => {
        setPlace(event.nativeEvent.layout);
        onLayout?.(event);
      }}
      {...props}
    />
  );
}
