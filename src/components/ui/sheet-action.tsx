/*
 * A pressable row with an icon, a label and an optional second line, which also shows whether its
 * work is still going on. `pending` and `disabled` both block presses and are both announced as
 * disabled, but they look different: pending brings a tinted background and a spinner, disabled
 * fades the row.
 */
import { Pressable, type PressableProps, View } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { Spinner } from './spinner';
import { Typography } from './typography';

export type SheetActionProps = Pick<PressableProps, 'onPress' | 'testID'> & {
  icon: IconGlyph;
  label: string;
  /** A second, quieter line. */
  description?: string;
  /**
   * Without it the row takes the normal text colour.
   */
  tone?: 'danger';
  /** What it began has not ended yet. */
  pending?: boolean;
  disabled?: boolean;
};

/** One of the things that a sheet offers to do. It reaches from edge to edge. */
export function SheetAction({
  icon,
  label,
  description,
  tone,
  pending = false,
  disabled = false,
  ...props
}: SheetActionProps) {
  // Shared by icon and label, so that both change together; the danger tone has a colour of its
  // own in the dark theme.
  const color = tone === 'danger' ? 'text-on-danger-soft dark:text-destructive' : 'text-foreground';
  // Pending wins over disabled in the looks: with both set, the row is tinted and not faded, so
  // its spinner stays at full strength. The description is also the accessibility hint, since the
  // explicit label holds only the first line.
  return (
    <Pressable
      {...ariaState({ busy: pending, disabled: disabled || pending })}
      accessibilityHint={description}
      accessibilityLabel={label}
      className={cn(
        'min-h-14 flex-row items-center gap-3 px-panel-inset py-2 active:bg-surface-pressed',
        pending ? 'bg-muted-surface' : disabled && 'opacity-disabled',
      )}
      disabled={disabled || pending}
      role="button"
      {...props}
    >
      <Icon as={icon} className={color} />
      <View className="flex-1">
        <Typography className={cn('text-base', color)}>{label}</Typography>
        {description && (
          <Typography className="text-xs text-muted-foreground">{description}</Typography>
        )}
      </View>
      {pending && <Spinner colorToken="--color-muted-foreground" size="sm" />}
    </Pressable>
  );
}
