import { useLingui } from '@lingui/react';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { SheetAction } from '@/components/ui/sheet-action';
import { SheetHeader } from '@/components/ui/sheet-header';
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
          <SheetAction
            description={_('WIVQwh' /* Make another one from the same template */)}
            disabled={recreatePending || deletePending}
            icon={SparkleIcon}
            label={_('H0kVOc' /* Recreate */)}
            onPress={() => closeThen(onRecreate)}
            pending={recreatePending}
          />
        )}
        {canDelete && (
          <SheetAction
            disabled={deletePending}
            icon={TrashIcon}
            label={_('tGxdbR' /* Delete */)}
            onPress={() => closeThen(onDelete)}
            pending={deletePending}
            tone="danger"
          />
        )}
        {canReport && (
          <SheetAction
            icon={WarningIcon}
            label={_('6kNR_H' /* Report */)}
            onPress={() => closeThen(openReport)}
            tone="danger"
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
