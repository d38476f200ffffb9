/*
 * Wraps the kit's chip so that it acts as a button only if it has an `onPress`. `Chip` takes its
 * touch behaviour from `pressProps` and its look from `pressClasses`; both are exported for other
 * components that should behave alike. `ChipLabel` reads size, variant and colour from the chip
 * around it, so it has to stand inside one.
 */
import { Chip as KitChip, useChip } from 'heroui-native/chip';
import type { ComponentProps } from 'react';
import { Text, type TextProps } from 'react-native';

import { ariaState } from './accessibility-state';
import { CHIP_LABEL_BASE_FONT_SIZE } from './button';
import { cn, hasCornerClass } from './class-names';
import { useControlLabelFontScaleCeiling } from './font-scale';
import { MINIMUM_TOUCH_TARGET } from './tokens';

export type ChipProps = ComponentProps<typeof KitChip>;

/**
 * Must agree with the heights that the chips are drawn with, since the touch area is worked out
 * from them.
 */
const HEIGHT = { sm: 22, md: 28, lg: 36 } as const;

/** What pressing and being disabled look like on chips and badges. */
export const pressClasses = ({ onPress, disabled }: Pick<ChipProps, 'onPress' | 'disabled'>) =>
  cn(onPress && 'active:opacity-pressed!', disabled && 'opacity-disabled!');

/** One that does nothing leaves touches and the screen reader to the card around it. */
export function pressProps({ onPress, size = 'md' }: Pick<ChipProps, 'onPress' | 'size'>) {
  // Only `onPress` decides: a disabled chip that has one keeps its role and its hit slop.
  if (!onPress) return { accessible: false, pointerEvents: 'none', tabIndex: -1 } as const;
  // Half of the missing height goes above and half below. If the target were 48, `md` would get
  // (48 - 28) / 2 = 10 on each side. Left and right get nothing, so neighbours in a row do not
  // overlap.
  const slop = (MINIMUM_TOUCH_TARGET - HEIGHT[size]) / 2;
  return { role: 'button', tabIndex: 0, hitSlop: { top: slop, bottom: slop } } as const;
}

export function Chip({
  background = null,
  onPress,
  disabled,
  className,
  accessibilityState,
  ...props
}: ChipProps) {
  // A caller's props follow `pressProps` and can replace its role or hit slop. `background`,
  // `disabled` and `onPress` were taken out above and are handed on separately.
  return (
    <KitChip
      {...ariaState({ ...accessibilityState, disabled: disabled ?? undefined })}
      {...pressProps({ onPress, size: props.size })}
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

export function ChipLabel({ className, maxFontSizeMultiplier, ...props }: TextProps) {
  const { size, variant, color } = useChip();
  // The ceiling depends on the caller's classes and the chip's size; an explicit
  // `maxFontSizeMultiplier` goes before it.
  const ceiling = useControlLabelFontScaleCeiling(className, CHIP_LABEL_BASE_FONT_SIZE[size]);
  return (
    <Text
      className={cn(
        `hero-text chip__label chip__label--size-${size}`,
        `chip__label--variant-${variant}--color-${color}`,
        'shrink',
        className,
      )}
      maxFontSizeMultiplier={maxFontSizeMultiplier ?? ceiling}
      {...props}
    />
  );
}
