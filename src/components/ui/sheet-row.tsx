/*
 * A full-width row for one action, with an icon, a label and an optional description. While its
 * work is pending it takes no presses, is announced as busy and shows a spinner at the end; when
 * merely disabled it is faded.
 */
import { Pressable, View } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { Spinner } from './spinner';
import { Typography } from './typography';

type SheetRowProps = {
  icon: IconGlyph;
  label: string;
  description?: string;
  tone?: 'danger';
  /** What it began has not ended yet; presses do nothing. */
  pending?: boolean;
  disabled?: boolean;
  /**
   * Not called while the row is pending or disabled, so the caller needs no guard of its own
   * against a second press during the work.
   */
  onPress: () => void;
};

/** One of the actions that a sheet offers, as wide as the sheet. */
export function SheetRow({
  icon,
  label,
  description,
  tone,
  pending = false,
  disabled = false,
  onPress,
}: SheetRowProps) {
  // One class for icon and label keeps the two in the same colour.
  const color = tone === 'danger' ? 'text-on-danger-soft' : 'text-foreground';
  // The fade is for rows that are disabled without being pending. With both flags set the row
  // keeps its full opacity, so that the spinner can be seen well, yet still refuses presses.
  return (
    <Pressable
      {...ariaState({ busy: pending, disabled: disabled || pending })}
      accessibilityHint={description}
      accessibilityLabel={label}
      className={cn(
        'min-h-14 flex-row items-center gap-3 px-panel-inset py-2 active:bg-surface-pressed',
        disabled && !pending && 'opacity-disabled',
      )}
      disabled={disabled || pending}
      onPress={onPress}
      role="button"
    >
      <Icon as={icon} className={color} />
      <View className="flex-1">
        <Typography className={color}>{label}</Typography>
        {description && (
          <Typography className="text-xs text-muted-foreground">{description}</Typography>
        )}
      </View>
      {pending && <Spinner colorToken="--color-muted-foreground" size="sm" />}
    </Pressable>
  );
}
