import { Label as KitLabel } from 'heroui-native/label';
import type { ComponentProps } from 'react';
import type { PressableProps } from 'react-native';

import { cn } from './class-names';

type PressHandlers = Pick<PressableProps, 'onPress' | 'onPressIn' | 'onPressOut' | 'onLongPress'>;

export type LabelProps = Omit<ComponentProps<typeof KitLabel.Text>, keyof PressHandlers> &
  PressHandlers & { disabled?: boolean };

/** Up and down as far as the next label in a group reaches. */
const HIT_SLOP = 6;

/** The caption of a control; with `onPress` it works the control as well. Classes go to its text. */
export function Label({
  disabled = false,
  onPress,
  onPressIn,
  onPressOut,
  onLongPress,
  className,
  ...props
}: LabelProps) {
  return (
    <KitLabel
      className={cn('flex-row items-center gap-2 select-none', disabled && 'opacity-disabled')}
      isDisabled={disabled}
      onLongPress={onLongPress}
      onPress={onPress}
      onPressIn={onPressIn}
      onPressOut={onPressOut}
      {...(onPress ? { hitSlop: HIT_SLOP } : { pointerEvents: 'none', tabIndex: -1 })}
    >
      <KitLabel.Text
        className={cn('text-sm! font-medium! text-foreground!', className)}
        {...props}
      />
    </KitLabel>
  );
}
