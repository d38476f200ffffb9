import type { ComponentProps } from 'react';
import { Pressable, type PressableProps } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { useSnappedTypographyAccessibilityProps } from './font-scale';
import { Icon, type IconProps } from './icon';
import {
  controlForeground,
  ControlForegroundProvider,
  useControlForeground,
} from './parts/control-foreground';
import { Typography } from './typography';

const SIZES = {
  default: 'h-10 min-w-10 px-2.5 sm:h-9 sm:min-w-9 sm:px-2',
  sm: 'h-9 min-w-9 px-2 sm:h-8 sm:min-w-8 sm:px-1.5',
  lg: 'h-12 min-w-12 px-3 sm:h-10 sm:min-w-10 sm:px-2.5',
} as const;

const VARIANTS = {
  default: 'bg-transparent',
  outline: 'border border-input bg-transparent active:bg-surface-pressed',
} as const;

type Look = { variant?: keyof typeof VARIANTS; size?: keyof typeof SIZES };

export const toggleVariants = ({ variant = 'default', size = 'default' }: Look = {}) =>
  cn(
    'group flex-row items-center justify-center gap-2 rounded-control active:bg-surface-pressed',
    VARIANTS[variant],
    SIZES[size],
  );

const PRESSED = controlForeground('text-content-brand', 'text-content-brand!');
const NOT_PRESSED = controlForeground('text-foreground', 'text-foreground!');

export type ToggleProps = Omit<PressableProps, 'disabled'> &
  Look & {
    pressed?: boolean;
    onPressedChange?: (pressed: boolean) => void;
    disabled?: boolean;
  };

export function Toggle({
  variant,
  size,
  pressed = false,
  onPressedChange,
  disabled = false,
  className,
  onPress,
  accessibilityState,
  ...props
}: ToggleProps) {
  return (
    <ControlForegroundProvider value={pressed ? PRESSED : NOT_PRESSED}>
      <Pressable
        {...ariaState({ ...accessibilityState, selected: pressed, disabled })}
        role="button"
        className={cn(
          toggleVariants({ variant, size }),
          disabled && 'opacity-disabled',
          pressed && 'bg-surface-selected-brand',
          className,
        )}
        disabled={disabled}
        hitSlop={4}
        onPress={(event) => {
          onPressedChange?.(!pressed);
          onPress?.(event);
        }}
        {...props}
      />
    </ControlForegroundProvider>
  );
}

export function ToggleIcon({ className, ...props }: IconProps) {
  return <Icon className={cn('size-4', className)} {...props} />;
}

export function ToggleLabel({ className, ...props }: ComponentProps<typeof Typography>) {
  const foreground = useControlForeground();
  return (
    <Typography
      className={cn(foreground?.className, className)}
      {...useSnappedTypographyAccessibilityProps('chrome')}
      {...props}
    />
  );
}
