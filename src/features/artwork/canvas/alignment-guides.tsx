/*
 * Draws the snap lines over the canvas from one shared guide state: an upright one, a level one
 * and a turned one. Each animated style reads that state through the same check, so lines meant
 * for another layer stay hidden. The styles run as worklets, which lets the lines follow a drag
 * without a React render.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import type { Zoom } from '@/components/ui/zoom-motion';

import type { ArtworkAlignmentGuideState } from './snapping';

type ArtworkAlignmentGuidesProps = {
  guides: SharedValue<ArtworkAlignmentGuideState>;
  selectedLayerId: string;
  view: SharedValue<Zoom>;
  width: number;
  height: number;
};

const HIDDEN = { opacity: 0 };

/** The lines that the layer under the finger snaps to, one point thick at any zoom. */
export function ArtworkAlignmentGuides({
  guides,
  selectedLayerId,
  view,
  width,
  height,
}: ArtworkAlignmentGuidesProps) {
  const shown = () => {
    'worklet';
    // The state can be null, and it can still name the layer that was selected before; both count
    // as no lines.
    const state = guides.get();
    return state?.layerId === selectedLayerId ? state : null;
  };
  const vertical = useAnimatedStyle(() => {
    const line = shown()?.vertical;
    if (!line) return HIDDEN;
    // The canvas is drawn at the view's scale, so at scale 2 a width of 0.5 comes out as 1. The
    // same amount is kept free at the far edge: with a width of 300, a line at 300 starts at
    // 299.5, as the container would otherwise clip it.
    const thickness = 1 / view.get().scale;
    return {
      opacity: 1,
      left: Math.min(width - thickness, line.position),
      top: line.start,
      height: Math.max(0, line.end - line.start),
      borderLeftWidth: thickness,
    };
  });
  const horizontal = useAnimatedStyle(() => {
    const line = shown()?.horizontal;
    if (!line) return HIDDEN;
    const thickness = 1 / view.get().scale;
    return {
      opacity: 1,
      top: Math.min(height - thickness, line.position),
      left: line.start,
      width: Math.max(0, line.end - line.start),
      borderTopWidth: thickness,
    };
  });
  // Long enough to cross the canvas in every direction.
  const length = 2 * Math.hypot(width, height);
  // A view turns about its own middle, so starting half a length to the left puts the pivot on the
  // layer's centre. On a 300 by 400 canvas the length is 1000, and a centre at 150 gives a left of
  // -350.
  const turned = useAnimatedStyle(() => {
    const line = shown()?.rotation;
    if (!line) return HIDDEN;
    return {
      opacity: 1,
      left: line.centerX - length / 2,
      top: line.centerY,
      width: length,
      borderTopWidth: 1 / view.get().scale,
      transform: [{ rotate: `${line.degrees}deg` }],
    };
  });
  const line = 'absolute border-stroke-selected-brand';
  return (
    <View
      aria-hidden
      className="overflow-hidden"
      pointerEvents="none"
      style={StyleSheet.absoluteFill}
      testID="artwork-alignment-guides"
    >
      <Animated.View className={line} style={vertical} testID="artwork-guide-vertical" />
      <Animated.View className={line} style={horizontal} testID="artwork-guide-horizontal" />
      <Animated.View
        className={`${line} border-dashed`}
        style={turned}
        testID="artwork-guide-rotation"
      />
    </View>
  );
}
