/*
 * Draws a moving band of light and a pulsing border over the box it lies in. One shared phase
 * drives both, so they stay in step.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useCSSVariable } from 'uniwind';

import { Gradient } from '@/components/ui/gradient';
import { useSwing } from '@/components/ui/swing';
import { MOTION_TOKENS } from '@/components/ui/tokens';

const SWEEP_MS = 8 * MOTION_TOKENS.transition;

/** Lies over a picture while its subject is cut out: a band of light that sweeps down and up. */
export function ImageCutoutProgress({ testIDPrefix }: { testIDPrefix: string }) {
  // Has to be a six-digit hex colour, because the gradient appends "00" to it as the alpha part.
  const brand = String(useCSSVariable('--color-action-brand'));
  // Zero until the first layout, which leaves the band at the top until the height is known.
  const [height, setHeight] = useState(0);
  const phase = useSwing(SWEEP_MS);
  // The band is half as tall as the box. In a box of 80 points, phase 0 puts it at -40, just above
  // the top, 0.5 at 20, in the middle, and 1 at 80, just below the edge.
  const scan = useAnimatedStyle(() => ({
    transform: [{ translateY: height * (1.5 * phase.get() - 0.5) }],
  }));
  // The border is faintest, at 0.35, when the phase is 0 or 1 and the band is out of sight. It is
  // fully opaque at 0.5, when the band is in the middle.
  const pulse = useAnimatedStyle(() => ({
    opacity: 0.35 + 0.65 * Math.sin(Math.PI * phase.get()),
  }));
  return (
    <View
      aria-hidden
      className="pointer-events-none overflow-hidden rounded-media"
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={StyleSheet.absoluteFill}
      testID={`${testIDPrefix}-progress`}
    >
      <Animated.View
        className="absolute inset-x-0 top-0 h-1/2 justify-center opacity-60"
        style={scan}
        testID={`${testIDPrefix}-scan`}
      >
        <Gradient
          // The same hue without opacity: "transparent" is black, which shows as a grey edge.
          colors={[`${brand}00`, brand, `${brand}00`]}
          style={StyleSheet.absoluteFill}
        />
        <View className="h-px bg-control-brand" />
      </Animated.View>
      <Animated.View
        className="rounded-media border-2 border-stroke-selected-brand"
        style={[StyleSheet.absoluteFill, pulse]}
        testID={`${testIDPrefix}-pulse`}
      />
    </View>
  );
}
