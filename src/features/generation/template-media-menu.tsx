/*
 * Draws a row of three buttons for choosing where a picture comes from and hands the choice to the
 * parent as one word. The menu keeps no state: the parent decides through `visible` whether it is
 * there. A source that is not allowed keeps its place in the row, dimmed and without effect, so
 * the other buttons do not move.
 */
import { useLingui } from '@lingui/react';
import { CameraIcon } from 'phosphor-react-native/src/icons/Camera';
import { FolderSimpleIcon } from 'phosphor-react-native/src/icons/FolderSimple';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { Pressable } from 'react-native';
import Animated, { Easing, FadeIn, FadeOut } from 'react-native-reanimated';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

export type PictureSource = 'camera' | 'album' | 'materials';

type TemplateMediaMenuProps = {
  visible: boolean;
  /**
   * The three flags count as true when left out, so a caller names just the sources it wants to
   * block.
   */
  allowCamera?: boolean;
  allowAlbum?: boolean;
  allowMaterials?: boolean;
  className?: string;
  /**
   * Choosing a source does not hide the menu; the parent has to turn `visible` off itself.
   */
  onSelect: (source: PictureSource) => void;
};

const APPEAR = FadeIn.duration(140).easing(Easing.out(Easing.cubic));
const VANISH = FadeOut.duration(90).easing(Easing.in(Easing.quad));

/** Where a picture for an input can come from. */
export function TemplateMediaMenu({
  visible,
  allowCamera = true,
  allowAlbum = true,
  allowMaterials = true,
  className,
  onSelect,
}: TemplateMediaMenuProps) {
  const { _ } = useLingui();
  // Has to stay below the hook, which must run on hidden renders too.
  if (!visible) return null;
  return (
    <Animated.View
      className={cn('flex-row rounded-card-compact border border-border bg-popover p-1', className)}
      entering={APPEAR}
      exiting={VANISH}
      testID="template-media-menu"
    >
      <SourceButton
        disabled={!allowCamera}
        icon={CameraIcon}
        label={_('uRT8Oa' /* Take photo */)}
        onPress={() => onSelect('camera')}
      />
      <SourceButton
        disabled={!allowAlbum}
        icon={ImagesIcon}
        label={_('2yUpUq' /* Choose from Library */)}
        onPress={() => onSelect('album')}
      />
      <SourceButton
        disabled={!allowMaterials}
        icon={FolderSimpleIcon}
        label={_('OUNIoo' /* My library */)}
        onPress={() => onSelect('materials')}
      />
    </Animated.View>
  );
}

type SourceButtonProps = {
  label: string;
  icon: IconGlyph;
  disabled: boolean;
  onPress: () => void;
};

/**
 * The label is also given to screen readers, so they get the full words even when the visible text
 * is cut after three lines.
 */
function SourceButton({ label, icon, disabled, onPress }: SourceButtonProps) {
  return (
    <Pressable
      {...ariaState({ disabled })}
      accessibilityLabel={label}
      className={cn(
        'min-h-16 flex-1 items-center justify-center gap-1 rounded-md px-0.5 active:bg-surface-pressed',
        disabled && 'opacity-35',
      )}
      disabled={disabled}
      onPress={onPress}
      role="button"
    >
      <Icon as={icon} size={18} />
      <Typography align="center" className="text-xs-meta" numberOfLines={3} weight="semibold">
        {label}
      </Typography>
    </Pressable>
  );
}
