import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { Pressable } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon } from '@/components/ui/icon';
import { usePastDoubleTap } from '@/components/ui/past-double-tap';

/** The button with some space around it. */
const HEIGHT = 48;

type FloatingCloseProps = { sheetTop: SharedValue<number>; onPress: () => void };

/** Closes a sheet from above its corner, for sheets that need their first row for the product. */
export function FloatingClose({ sheetTop, onPress }: FloatingCloseProps) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const isPastDoubleTap = usePastDoubleTap();
  // On a low screen the sheet leaves too little room above it.
  const stayOnScreen = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.max(0, top + HEIGHT - sheetTop.get()) }],
  }));
  return (
    <Animated.View className="items-end p-3" pointerEvents="box-none" style={stayOnScreen}>
      <Pressable
        accessibilityLabel={_('GS2Ofk' /* Close */)}
        className="size-8 items-center justify-center rounded-full bg-media-scrim active:opacity-pressed"
        hitSlop={8}
        onPress={() => isPastDoubleTap() && onPress()}
        role="button"
      >
        <Icon as={XIcon} className="text-media-foreground" size={16} weight="bold" />
      </Pressable>
    </Animated.View>
  );
}
