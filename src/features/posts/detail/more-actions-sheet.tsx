import { useLingui } from '@lingui/react';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type GalleryDetailMoreActionsSheetProps = {
  visible: boolean;
  onClose: () => void;
  targetType: 'gallery_post' | 'gallery_work';
  targetId: string;
  ownerId?: string;
  ownerName?: string | null;
  canDelete: boolean;
  canReport: boolean;
  onRecreate?: () => void;
  recreatePending?: boolean;
  deletePending?: boolean;
  onDelete: () => void;
};

/** What can be done with a post or work, and is done too rarely for a button of its own. */
export function GalleryDetailMoreActionsSheet({
  visible,
  onClose,
  targetType,
  targetId,
  ownerId,
  ownerName,
  canDelete,
  canReport,
  onRecreate,
  recreatePending = false,
  deletePending = false,
  onDelete,
}: GalleryDetailMoreActionsSheetProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const openReport = () =>
    navigation.push({
      pathname: '/moderation/report',
      params: {
        targetType,
        targetId,
        ...(ownerId && { ownerId }),
        ...(ownerName && { ownerName }),
      },
    });
  const title = _('yeH-N2' /* More actions */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      maxContentHeight={320}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader align="center" title={title} />
      <BottomSheetScrollView className="shrink">
        {onRecreate && (
          <ActionRow
            description={_('WIVQwh' /* Make another one from the same template */)}
            disabled={recreatePending || deletePending}
            icon={SparkleIcon}
            label={_('H0kVOc' /* Recreate */)}
            onPress={() => closeThen(onRecreate)}
            pending={recreatePending}
          />
        )}
        {canDelete && (
          <ActionRow
            disabled={deletePending}
            icon={TrashIcon}
            isDangerous
            label={_('tGxdbR' /* Delete */)}
            onPress={() => closeThen(onDelete)}
            pending={deletePending}
          />
        )}
        {canReport && (
          <ActionRow
            icon={WarningIcon}
            isDangerous
            label={_('6kNR_H' /* Report */)}
            onPress={() => closeThen(openReport)}
          />
        )}
      </BottomSheetScrollView>
      <View className="px-panel-inset pt-2 pb-3">
        <Button disabled={deletePending} onPress={onClose} variant="secondary">
          {_('jxD-iQ' /* Cancel */)}
        </Button>
      </View>
    </BottomSheet>
  );
}

type ActionRowProps = {
  icon: IconGlyph;
  label: string;
  description?: string;
  isDangerous?: boolean;
  disabled?: boolean;
  pending?: boolean;
  onPress: () => void;
};

function ActionRow({
  icon,
  label,
  description,
  isDangerous = false,
  disabled = false,
  pending = false,
  onPress,
}: ActionRowProps) {
  const color = isDangerous ? 'text-destructive' : 'text-foreground';
  return (
    <Pressable
      {...ariaState({ busy: pending, disabled })}
      accessibilityHint={description}
      accessibilityLabel={label}
      className="min-h-14 flex-row items-center gap-3 px-panel-inset py-2 active:bg-surface-pressed disabled:opacity-disabled"
      disabled={disabled}
      onPress={onPress}
      role="button"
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
