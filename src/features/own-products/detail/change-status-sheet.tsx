import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { PauseCircleIcon } from 'phosphor-react-native/src/icons/PauseCircle';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { SheetAction } from '@/components/ui/sheet-action';
import { SheetHeader } from '@/components/ui/sheet-header';
import { getAllowedProductTransitions } from '@/features/product/data/availability';
import type { ManagedProductStatus } from '@/features/product/managed/schema';

type ChangeStatusSheetProps = {
  visible: boolean;
  onClose: () => void;
  onDismissed: () => void;
  current: string;
  canChangeStatus: boolean;
  isSaving: boolean;
  /** Where the change under way leads. */
  pendingStatus: ManagedProductStatus | null;
  onSelect: (status: ManagedProductStatus) => void;
};

const isOffered = (status: string): status is 'LISTED' | 'DELISTED' =>
  status === 'LISTED' || status === 'DELISTED';

/** Puts a product on sale or takes it off; a press is enough. */
export function ChangeStatusSheet({
  visible,
  onClose,
  onDismissed,
  current,
  canChangeStatus,
  isSaving,
  pendingStatus,
  onSelect,
}: ChangeStatusSheetProps) {
  const { _ } = useLingui();
  const targets = canChangeStatus ? getAllowedProductTransitions(current).filter(isOffered) : [];
  const labelOf = (target: string) => {
    if (target !== 'LISTED') return _('PaVr4L' /* Take down */);
    return current === 'DELISTED'
      ? _('GfJVpd' /* Put up for sale again */)
      : _('VwTcs5' /* For sale */);
  };
  const title = _('XZg74N' /* Change listing status */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      maxContentHeight={360}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader
        align="center"
        description={_('zoed4a' /* Buyers see the change right away */)}
        title={title}
      />
      {targets.map((target) => (
        <SheetAction
          disabled={isSaving}
          icon={target === 'LISTED' ? CheckCircleIcon : PauseCircleIcon}
          key={target}
          label={labelOf(target)}
          onPress={() => onSelect(target)}
          pending={isSaving && target === pendingStatus}
        />
      ))}
      <View className="px-panel-inset pt-2 pb-3">
        <Button disabled={isSaving} onPress={onClose} variant="secondary">
          {_('jxD-iQ' /* Cancel */)}
        </Button>
      </View>
    </BottomSheet>
  );
}
