import type { ReactNode } from 'react';
import { View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { isReadable, resolveFloatingPosterScale } from './floating-scale';

type AboveSheetProps = {
  /** From the top of the window. */
  sheetTop: SharedValue<number>;
  children: ReactNode;
};

const INSET = 8;

/**
 * Lets something float in the middle of what a sheet leaves free above it. It shrinks with the room,
 * as when the keyboard opens, and goes before it becomes too small.
 */
export function AboveSheet({ sheetTop, children }: AboveSheetProps) {
  const { top: topInset } = useSafeAreaInsets();
  const contentHeight = useSharedValue(0);
  const region = useAnimatedStyle(() => ({ height: Math.max(0, sheetTop.get() - topInset) }));
  const fitted = useAnimatedStyle(() => {
    const scale = resolveFloatingPosterScale({
      sheetTop: sheetTop.get(),
      topInset,
      posterHeight: contentHeight.get(),
      contentInset: INSET,
    });
    // What is not there must not take touches either.
    return { transform: [{ scale: isReadable(scale) ? scale : 0 }] };
  });
  return (
    <Animated.View className="justify-center" pointerEvents="box-none" style={region}>
      <Animated.View pointerEvents="box-none" style={fitted}>
        <View
          className="items-center"
          onLayout={({ nativeEvent }) => contentHeight.set(nativeEvent.layout.height)}
          pointerEvents="box-none"
        >
          {children}
        </View>
      </Animated.View>
    </Animated.View>
  );
}
