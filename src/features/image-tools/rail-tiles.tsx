import { type ReactNode, useRef } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';

type TileProps = {
  label: string;
  selected?: boolean;
  className?: string;
  onPress: () => void;
  children: ReactNode;
};

export const TILE = 'h-20 w-24 items-center justify-center overflow-hidden rounded-media';

/** A picture in a rail. The second tap of a double tap would add it once more. */
export function Tile({ label, selected, className, onPress, children }: TileProps) {
  const pressedAt = useRef(-Infinity);
  const pressOnce = () => {
    const now = performance.now();
    const isSecond = now - pressedAt.current < DOUBLE_TAP_MS;
    pressedAt.current = now;
    if (!isSecond) onPress();
  };
  return (
    <Pressable
      {...ariaState({ selected })}
      accessibilityLabel={label}
      className={cn(TILE, 'active:opacity-pressed', className)}
      onPress={pressOnce}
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
  <Image
    accessible={false}
    className="size-full bg-muted-surface"
    contentFit="cover"
    imageDelivery="thumbnail"
    recyclingKey={recyclingKey}
    source={uri}
  />
);
