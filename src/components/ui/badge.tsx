/*
 * Draws a small status chip on top of the kit's chip. A variant is looked up as a pair of kit
 * settings, while the press behaviour and the label come from the app's own chip module.
 */
import { Chip as KitChip } from 'heroui-native/chip';

import { type ChipProps, ChipLabel, pressClasses, pressProps } from './chip';
import { cn } from './class-names';

/**
 * `destructive` and `danger` share a colour and differ in weight: the first is `primary`, the
 * second `soft`.
 */
const LOOKS = {
  default: { color: 'accent', variant: 'primary' },
  brand: { color: 'accent', variant: 'soft' },
  secondary: { color: 'default', variant: 'secondary' },
  destructive: { color: 'danger', variant: 'primary' },
  danger: { color: 'danger', variant: 'soft' },
  success: { color: 'success', variant: 'soft' },
  warning: { color: 'warning', variant: 'soft' },
  info: { color: 'default', variant: 'soft' },
  outline: { color: 'default', variant: 'tertiary' },
} as const;

export type BadgeProps = Omit<ChipProps, 'variant'> & { variant?: keyof typeof LOOKS };

/**
 * The size is given twice, to `pressProps` and to the kit's chip; change both together. The
 * caller's classes come after the badge's own.
 */
function BadgeRoot({ variant = 'default', onPress, disabled, className, ...props }: BadgeProps) {
  return (
    <KitChip
      {...LOOKS[variant]}
      {...pressProps({ onPress, size: 'sm' })}
      className={cn(
        'max-w-full rounded-badge!',
        variant === 'outline' && 'border border-border py-px',
        pressClasses({ onPress, disabled }),
        className,
      )}
      disabled={disabled}
      onPress={onPress}
      size="sm"
      {...props}
    />
  );
}

/** A short status; what its label holds is shown as it is. */
export const Badge = Object.assign(BadgeRoot, {
  Label: ChipLabel,
  Background: KitChip.Background,
});
