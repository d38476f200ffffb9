import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import { SETTINGS_CARD } from '../settings-page';

type UploadRowProps = {
  icon: IconGlyph;
  title: string;
  subtitle: string;
  isUploading: boolean;
  disabled: boolean;
  onPress: () => void;
};

/** Leads to the photos on the phone. */
export const UploadRow = ({
  icon,
  title,
  subtitle,
  isUploading,
  disabled,
  onPress,
}: UploadRowProps) => (
  <Pressable
    {...ariaState({ busy: isUploading, disabled })}
    accessibilityLabel={title}
    className={cn(
      SETTINGS_CARD,
      'min-h-16 flex-row items-center gap-3 px-4 py-3 active:bg-surface-pressed',
      disabled && !isUploading && 'opacity-disabled',
    )}
    disabled={disabled}
    onPress={onPress}
    role="button"
  >
    <View className="size-10 items-center justify-center rounded-full bg-muted-surface">
      {isUploading ? <Spinner size={18} /> : <Icon as={icon} size={20} weight="regular" />}
    </View>
    <View className="flex-1">
      <Typography weight="medium">{title}</Typography>
      <Typography color="muted" type="body-xs">
        {subtitle}
      </Typography>
    </View>
    <Icon as={CaretRightIcon} className="text-tertiary-foreground" size={16} weight="regular" />
  </Pressable>
);
