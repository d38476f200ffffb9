import { Pressable, type ViewStyle } from 'react-native';
import Animated, {
  type AnimatedStyle,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { usePastDoubleTap } from '@/components/ui/past-double-tap';
import { MINIMUM_TOUCH_TARGET } from '@/components/ui/tokens';
import type { Point, Zoom } from '@/components/ui/zoom-motion';
import { TouchShield } from '@/features/image-tools/editor-canvas-actions';

import { cornerOf, type LayerPlace } from './layer-motion';
import type { Size } from './snapping';

const CORNER_TOUCH_SIZE = MINIMUM_TOUCH_TARGET;

export const CORNERS = {
  topLeft: { x: -1, y: -1 },
  topRight: { x: 1, y: -1 },
  bottomLeft: { x: -1, y: 1 },
  bottomRight: { x: 1, y: 1 },
} satisfies Record<string, Point>;

/** Holds a control on one corner of a layer, as large on the screen at any zoom. */
export function useArtworkCornerStyle(
  corner: keyof typeof CORNERS,
  canvas: Size,
  frame: Size,
  live: SharedValue<LayerPlace>,
  view: SharedValue<Zoom>,
) {
  const signs = CORNERS[corner];
  return useAnimatedStyle(() => {
    const place = live.get();
    const { x, y } = cornerOf(frame, place, signs);
    return {
      transform: [
        { translateX: canvas.width / 2 + place.x + x - CORNER_TOUCH_SIZE / 2 },
        { translateY: canvas.height / 2 + place.y + y - CORNER_TOUCH_SIZE / 2 },
        { scale: 1 / view.get().scale },
      ],
    };
  });
}

/** The round face of a control, which lies in the middle of a larger place for the finger. */
export const CornerFace = ({ icon }: { icon: IconGlyph }) => (
  <Animated.View className="size-9 items-center justify-center rounded-full border border-border bg-background shadow-sm">
    <Icon as={icon} className="text-muted-foreground" size={16} />
  </Animated.View>
);

export const CORNER_CLASSES = 'absolute top-0 left-0 size-12 items-center justify-center';

type ArtworkCornerButtonProps = {
  animatedStyle: AnimatedStyle<ViewStyle>;
  accessibilityLabel: string;
  icon: IconGlyph;
  onPress: () => void;
};

export function ArtworkCornerButton({
  animatedStyle,
  accessibilityLabel,
  icon,
  onPress,
}: ArtworkCornerButtonProps) {
  // After a layer was removed, the button of the next one may lie where the finger still is.
  const isPastDoubleTap = usePastDoubleTap();
  return (
    <Animated.View className={CORNER_CLASSES} style={animatedStyle}>
      <TouchShield>
        <Pressable
          accessibilityLabel={accessibilityLabel}
          className="size-12 items-center justify-center active:opacity-pressed"
          onPress={() => isPastDoubleTap() && onPress()}
          role="button"
        >
          <CornerFace icon={icon} />
        </Pressable>
      </TouchShield>
    </Animated.View>
  );
}
