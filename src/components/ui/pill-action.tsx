/*
 * Draws a small rounded button that can turn into a spinner while its work runs. The width is
 * measured on layout as long as the text is shown, and becomes the minimum width once pending is
 * set, so the pill does not shrink around the spinner and its neighbours stay put.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Spinner } from './spinner';
import { textContent } from './text-content';
import { MINIMUM_TOUCH_TARGET } from './tokens';
import { Typography } from './typography';

/**
 * The spinner takes the name of a colour token where the text takes a class, so a new variant
 * needs both.
 */
const LOOKS = {
  secondary: {
    surface: 'bg-secondary active:bg-surface-pressed',
    label: 'text-secondary-foreground',
    spinner: '--color-secondary-foreground',
  },
  primary: {
    surface: 'bg-primary active:opacity-pressed',
    label: 'text-primary-foreground',
    spinner: '--color-primary-foreground',
  },
} as const;

/**
 * Halved because the slop is added on each side: a target of 48 would give 6 above and 6 below.
 */
const HIT_SLOP = (MINIMUM_TOUCH_TARGET - 36) / 2;

export type PillActionProps = Omit<PressableProps, 'children' | 'style'> & {
  style?: StyleProp<ViewStyle>;
  variant?: keyof typeof LOOKS;
  /** Busy: a spinner takes the place of the text, and presses do nothing. */
  pending?: boolean;
  children?: ReactNode;
};

export function PillAction({
  variant = 'secondary',
  pending = false,
  disabled,
  className,
  children,
  onLayout,
  style,
  ...props
}: PillActionProps) {
  // While busy, the pill keeps the width that it had with its text.
  const [labelledWidth, setLabelledWidth] = useState<number>();
  const look = LOOKS[variant];
  const isDisabled = Boolean(disabled) || pending;
  // Callers may replace what stands before the spread props, such as the label; what follows is
  // combined with theirs, so pending blocks presses regardless.
  return (
    <Pressable
      {...ariaState({ busy: pending, disabled: isDisabled })}
      // The spinner has no words, and the screen reader still needs them.
      accessibilityLabel={textContent(children)}
      role="button"
      hitSlop={HIT_SLOP}
      {...props}
      disabled={isDisabled}
      className={cn(
        'items-center justify-center rounded-full px-5 py-2 disabled:opacity-disabled',
        look.surface,
        className,
      )}
      onLayout={(event) => {
        // Measuring the spinner too would overwrite the width of the text. A pill that starts out
        // pending has no width yet, and so no minimum.
        if (!pending) setLabelledWidth(event.nativeEvent.layout.width);
        onLayout?.(event);
      }}
      style={pending ? [{ minWidth: labelledWidth }, style] : style}
    >
      {pending ? (
        <Spinner size="sm" colorToken={look.spinner} />
      ) : (
        <Typography align="center" className={look.label} type="body-sm" weight="semibold">
          {children}
        </Typography>
      )}
    </Pressable>
  );
}
