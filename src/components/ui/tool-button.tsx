import { Pressable, View } from 'react-native';

import { ariaState } from './accessibility-state';
import { Icon, type IconGlyph } from './icon';
import { Spinner } from './spinner';
import { Typography } from './typography';

export type ToolButtonProps = {
  icon: IconGlyph;
  label: string;
  onPress: () => void;
  /** The colour of a brand, for what leads to its app. */
  brandColor?: string;
  /** Busy: a spinner takes the place of the icon, and presses do nothing. */
  pending?: boolean;
};

/** A round button with its name below, for the rows of a sheet. */
export const ToolButton = ({
  icon,
  label,
  onPress,
  brandColor,
  pending = false,
}: ToolButtonProps) => (
  <Pressable
    {...ariaState({ busy: pending, disabled: pending })}
    accessibilityLabel={label}
    className="w-16 items-center gap-2 active:opacity-pressed"
    disabled={pending}
    onPress={onPress}
    role="button"
  >
    <View
      className="size-12 items-center justify-center rounded-full bg-muted-surface"
      style={brandColor !== undefined && { backgroundColor: brandColor }}
    >
      {pending ? (
        <Spinner color={brandColor && '#FFFFFF'} colorToken="--color-foreground" size="sm" />
      ) : brandColor === undefined ? (
        <Icon as={icon} size={20} />
      ) : (
        <Icon as={icon} color="#FFFFFF" size={26} />
      )}
    </View>
    <Typography className="text-xs" numberOfLines={1}>
      {label}
    </Typography>
  </Pressable>
);
