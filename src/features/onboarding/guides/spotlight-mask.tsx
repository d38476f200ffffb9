import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaFrame } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';

import { useSwing } from '@/components/ui/swing';

import type { Rect } from './guide-store';

const MARGIN = 6;
const RADIUS = 14;
const SCRIM = 'rgba(10, 8, 16, 0.6)';
const PULSE_MS = 1200;

type Size = { width: number; height: number };
type Hole = { left: number; top: number; right: number; bottom: number };

/** The anchor with some room around it, as far as the window goes. */
export const holeAround = ({ x, y, width, height }: Rect, window: Size): Hole => ({
  left: Math.max(x - MARGIN, 0),
  top: Math.max(y - MARGIN, 0),
  right: Math.min(x + width + MARGIN, window.width),
  bottom: Math.min(y + height + MARGIN, window.height),
});

/** The whole window and the hole: filled by the even-odd rule, the hole stays clear. */
export function scrimPath({ left, top, right, bottom }: Hole, { width, height }: Size): string {
  const r = Math.max(0, Math.min(RADIUS, (right - left) / 2, (bottom - top) / 2));
  const corner = (x: number, y: number) => `A${r} ${r} 0 0 1 ${x} ${y}`;
  return [
    `M0 0H${width}V${height}H0Z`,
    `M${left + r} ${top}H${right - r}${corner(right, top + r)}`,
    `V${bottom - r}${corner(right - r, bottom)}`,
    `H${left + r}${corner(left, bottom - r)}`,
    `V${top + r}${corner(left + r, top)}Z`,
  ].join('');
}

const absorbMaskPress = () => {};

/** Dims all but the anchor, which alone can be pressed. */
export function SpotlightMask({ rect }: { rect: Rect }) {
  const window = useSafeAreaFrame();
  const hole = holeAround(rect, window);
  const { left, top, right, bottom } = hole;
  const [width, height] = [Math.max(0, right - left), Math.max(0, bottom - top)];
  // To the edges of the overlay itself, whatever the window is said to measure.
  const walls = {
    'mask-top': { top: 0, left: 0, right: 0, height: top },
    'mask-bottom': { top: bottom, left: 0, right: 0, bottom: 0 },
    'mask-left': { top, left: 0, width: left, height },
    'mask-right': { top, left: right, right: 0, height },
  };
  return (
    <View pointerEvents="box-none" style={StyleSheet.absoluteFill} testID="spotlight-mask">
      <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
        <Svg height={window.height} width={window.width}>
          <Path d={scrimPath(hole, window)} fill={SCRIM} fillRule="evenodd" />
        </Svg>
      </View>
      {Object.entries(walls).map(([name, place]) => (
        <Pressable
          key={name}
          accessible={false}
          aria-hidden
          onPress={absorbMaskPress}
          style={[styles.placed, place]}
          tabIndex={-1}
          testID={name}
        />
      ))}
      <Ring place={{ left, top, width, height }} />
    </View>
  );
}

function Ring({ place }: { place: { left: number; top: number; width: number; height: number } }) {
  const pulse = useSwing(PULSE_MS);
  const glow = useAnimatedStyle(() => ({
    opacity: 0.75 + 0.25 * pulse.get(),
    transform: [{ scale: 1 + 0.015 * pulse.get() }],
  }));
  return (
    <Animated.View
      aria-hidden
      pointerEvents="none"
      style={[styles.placed, styles.ring, place, glow]}
      testID="spotlight-ring"
    />
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  ring: { borderColor: '#FFFFFF', borderRadius: RADIUS, borderWidth: 3 },
});
