import type { ReactNode } from 'react';
import { type GestureResponderEvent, Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';
import { TileImage } from '@/components/ui/tile-image';

type TileProps = {
  label: string;
  selected?: boolean;
  className?: string;
  onPress: () => void;
  children: ReactNode;
};

export const TILE = 'h-20 w-24 items-center justify-center overflow-hidden rounded-media';

/** The second of two taps falls this near to the first, in dp. */
const TAP_REACH = 40;
/** The last press in any rail, and when the screen showed what came of it. */
let last = { x: 0, y: 0, shownAt: -Infinity };

/**
 * The second tap of a double tap would add the picture once more, or the one that has moved into its
 * place. Its time begins with the next frame: on a slow phone it waits while the first one is drawn.
 */
function isSecondTap({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent): boolean {
  const isNear = Math.hypot(x - last.x, y - last.y) < TAP_REACH;
  const isSecond = isNear && performance.now() - last.shownAt < DOUBLE_TAP_MS;
  const press = { x, y, shownAt: Infinity };
  requestAnimationFrame(() => {
    press.shownAt = performance.now();
  });
  last = press;
  return isSecond;
}

/** A picture in a rail. */
export function Tile({ label, selected, className, onPress, children }: TileProps) {
  return (
    <Pressable
      {...ariaState({ selected })}
      accessibilityLabel={label}
      className={cn(TILE, 'active:opacity-pressed', className)}
      onPress={(event) => !isSecondTap(event) && onPress()}
      role="button"
    >
      {children}
      {selected && (
        <View className="absolute inset-0 rounded-media border-2 border-stroke-selected-brand" />
      )}
    </Pressable>
  );
}

export const Thumbnail = ({ uri, recyclingKey }: { uri: string; recyclingKey: string }) => (
  <TileImage
    accessible={false}
    imageDelivery="thumbnail"
    recyclingKey={recyclingKey}
    source={uri}
  />
);
