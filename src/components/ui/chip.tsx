import { Chip as KitChip, useChip } from 'heroui-native/chip';
import type { ComponentProps } from 'react';

import { ariaState } from './accessibility-state';
import { CHIP_LABEL_BASE_FONT_SIZE } from './button';
import { cn, hasCornerClass } from './class-names';
import { useControlLabelFontScaleCeiling } from './font-scale';

export type ChipProps = ComponentProps<typeof KitChip>;

const HIT_SLOP = { top: 10, bottom: 10 };

/** What pressing and being disabled look like on chips and badges. */
export const pressClasses = ({ onPress, disabled }: Pick<ChipProps, 'onPress' | 'disabled'>) =>
  cn(onPress && 'active:opacity-pressed!', disabled && 'opacity-disabled!');

export function Chip({
  background = null,
  onPress,
  disabled,
  className,
  accessibilityState,
  ...props
}: ChipProps) {
  return (
    <KitChip
      {...ariaState({ ...accessibilityState, disabled: disabled ?? undefined })}
      hitSlop={onPress ? HIT_SLOP : undefined}
      role={onPress ? 'button' : undefined}
      tabIndex={onPress ? 0 : -1}
      {...props}
      background={background}
      className={cn(
        'max-w-full self-auto!',
        !hasCornerClass(className) && 'rounded-badge!',
        pressClasses({ onPress, disabled }),
        className,
      )}
      disabled={disabled}
      onPress={onPress}
    />
  );
}

export function ChipLabel({
  className,
  maxFontSizeMultiplier,
  ...props
}: ComponentProps<typeof KitChip.Label>) {
  const { size } = useChip();
  const ceiling = useControlLabelFontScaleCeiling(className, CHIP_LABEL_BASE_FONT_SIZE[size]);
  return (
    <KitChip.Label
      className={cn('shrink', className)}
      maxFontSizeMultiplier={maxFontSizeMultiplier ?? ceiling}
      {...props}
    />
  );
}
