import { useLingui } from '@lingui/react';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { StarIcon } from 'phosphor-react-native/src/icons/Star';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import type { ManagedProductImage } from '@/features/product/managed/schema';

type ImageViewerActionBarProps = {
  image: ManagedProductImage;
  typeLabel: string | undefined;
  canSetMain: boolean;
  canDelete: boolean;
  isPending: boolean;
  onSetMain: () => void;
  onDelete: () => void;
};

/** What a picture is, and what its creator can do with it, under the picture on the whole screen. */
export function ImageViewerActionBar({
  image,
  typeLabel,
  canSetMain,
  canDelete,
  isPending,
  onSetMain,
  onDelete,
}: ImageViewerActionBarProps) {
  const { _ } = useLingui();
  const { imageType, isMain, isSystemSeeded } = image;
  const offersMain = canSetMain && imageType === 'COVER' && !isMain && !isSystemSeeded;
  return (
    <View className="items-center gap-1 px-4" pointerEvents="box-none">
      <View className="flex-row gap-1.5" pointerEvents="none">
        {/* Of the pictures that can be the cover, only the one that is bears that word. */}
        {typeLabel && imageType !== 'COVER' && <Mark>{typeLabel}</Mark>}
        {isMain && <Mark>{_('Y-fNKN' /* Cover */)}</Mark>}
        {isSystemSeeded && <Mark icon={LockSimpleIcon}>{_('vax9KS' /* System image */)}</Mark>}
      </View>
      <DoubleTapShield className="flex-row gap-3">
        {offersMain && (
          <ActionButton
            disabled={isPending}
            icon={StarIcon}
            label={_('xqU_Ml' /* Set as cover */)}
            onPress={onSetMain}
          />
        )}
        {canDelete && (
          <ActionButton
            destructive
            disabled={isPending}
            icon={TrashIcon}
            label={_('tGxdbR' /* Delete */)}
            onPress={onDelete}
          />
        )}
        {!offersMain && !canDelete && <ImageStateHint image={image} />}
      </DoubleTapShield>
      <View className="h-3">{isPending && <Spinner color="white" size={12} />}</View>
    </View>
  );
}

/** The picture behind can be black as well as white. */
const ON_PICTURE = 'border border-white/25 bg-black/60';

const Mark = ({ icon, children }: { icon?: IconGlyph; children: string }) => (
  <View className={cn('flex-row items-center gap-1 rounded-badge px-2', ON_PICTURE)}>
    {icon && <Icon as={icon} color="white" size={12} />}
    <Typography className="text-xs text-white">{children}</Typography>
  </View>
);

type ActionButtonProps = {
  icon: IconGlyph;
  label: string;
  onPress: () => void;
  disabled: boolean;
  destructive?: boolean;
};

const ActionButton = ({ icon, label, onPress, disabled, destructive }: ActionButtonProps) => (
  <Pressable
    {...ariaState({ disabled })}
    className={cn(
      'min-h-10 flex-row items-center gap-2 rounded-full px-5 active:opacity-pressed',
      destructive ? 'bg-destructive' : ON_PICTURE,
      disabled && 'opacity-50',
    )}
    disabled={disabled}
    hitSlop={4}
    onPress={onPress}
    role="button"
  >
    <Icon as={icon} color="white" size={18} />
    <Typography className="text-sm text-white" weight="bold">
      {label}
    </Typography>
  </Pressable>
);

/** Says why there is nothing to do. */
function ImageStateHint({ image }: { image: ManagedProductImage }) {
  const { _ } = useLingui();
  return (
    <View className={cn('min-h-10 shrink justify-center rounded-control px-4 py-1', ON_PICTURE)}>
      <Typography align="center" className="text-sm text-white/85">
        {image.isSystemSeeded
          ? _('MTblCo' /* This image comes with the product and can't be changed */)
          : image.isMain
            ? _('lYumc7' /* This is the current cover */)
            : _('Z6lUdH' /* Nothing to change for this image */)}
      </Typography>
    </View>
  );
}
