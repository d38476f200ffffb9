import { useLingui } from '@lingui/react';
import { ArrowsLeftRightIcon } from 'phosphor-react-native/src/icons/ArrowsLeftRight';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { SheetAction } from '@/components/ui/sheet-action';
import { SheetHeader } from '@/components/ui/sheet-header';

type MoreMenuSheetProps = {
  visible: boolean;
  onClose: () => void;
  canChangeStatus: boolean;
  canDelete: boolean;
  isDeleting: boolean;
  /** Runs once the menu is gone. */
  onChangeStatus: () => void;
  /** Runs while the menu closes. */
  onDelete: () => void;
};

export function MoreMenuSheet({
  visible,
  onClose,
  canChangeStatus,
  canDelete,
  isDeleting,
  onChangeStatus,
  onDelete,
}: MoreMenuSheetProps) {
  const { _ } = useLingui();
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const title = _('yeH-N2' /* More actions */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      maxContentHeight={300}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader align="center" title={title} />
      {canChangeStatus && (
        <SheetAction
          icon={ArrowsLeftRightIcon}
          label={_('95b9mx' /* Change listing status */)}
          onPress={() => closeThen(onChangeStatus)}
        />
      )}
      {canDelete && (
        <SheetAction
          icon={TrashIcon}
          label={_('ZDzvK5' /* Delete product */)}
          onPress={() => {
            onClose();
            onDelete();
          }}
          pending={isDeleting}
          tone="danger"
        />
      )}
      <View className="px-panel-inset pt-2 pb-3">
        <Button disabled={isDeleting} onPress={onClose} variant="secondary">
          {_('jxD-iQ' /* Cancel */)}
        </Button>
      </View>
    </BottomSheet>
  );
}
