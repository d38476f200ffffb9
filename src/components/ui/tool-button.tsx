import { Pressable, View } from 'react-native';

import { Icon, type IconGlyph } from './icon';
import { Typography } from './typography';

export type ToolButtonProps = {
  icon: IconGlyph;
  label: string;
  onPress: () => void;
  /** The colour of a brand, for what leads to its app. */
  brandColor?: string;
};

/** A round button with its name below, for the rows of a sheet. */
export const ToolButton = ({ icon, label, onPress, brandColor }: ToolButtonProps) => (
  <Pressable
    accessibilityLabel={label}
    className="w-16 items-center gap-2 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <View
      className="size-12 items-center justify-center rounded-full bg-muted-surface"
      style={brandColor !== undefined && { backgroundColor: brandColor }}
    >
      {brandColor === undefined ? (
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
