/*
 * Shows a size table in a bottom sheet with a title and a close button. The parent owns `visible`:
 * the button and the sheet itself only call onClose, and nothing here hides the sheet on its own.
 */
import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { Pressable, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import type { SizeTable } from '@/features/product/data/size-table';
import { SizeHelper } from '@/features/product/sizes/size-helper';
import { hasSizeTableData } from '@/features/product/sizes/size-table';

type SizeHelperModalProps = {
  visible: boolean;
  screenWidth: number;
  /**
   * May still be missing while `visible` is already true; the sheet then appears once a table with
   * data is passed in.
   */
  sizeTable: SizeTable | null | undefined;
  onClose: () => void;
};

/** How large each size is, in a sheet over the showcase. */
export function SizeHelperModal({
  visible,
  screenWidth,
  sizeTable,
  onClose,
}: SizeHelperModalProps) {
  const { _ } = useLingui();
  // Has to come after the hook, which must run on every render. Without data nothing is mounted,
  // and onClose is not called either.
  if (!hasSizeTableData(sizeTable)) return null;
  const title = _('ypPGgu' /* Size chart */);
  return (
    <BottomSheet accessibilityLabel={title} onClose={onClose} visible={visible}>
      <View className="min-h-12 items-center justify-center px-16">
        <Typography align="center" role="heading" type="body" weight="bold">
          {title}
        </Typography>
        <Pressable
          accessibilityLabel={_('GS2Ofk' /* Close */)}
          className="absolute right-4 size-8 items-center justify-center active:opacity-pressed"
          hitSlop={8}
          onPress={onClose}
          role="button"
        >
          <Icon as={XIcon} size={24} weight="regular" />
        </Pressable>
      </View>
      <BottomSheetScrollView bounces={false}>
        <SizeHelper defaultExpanded screenWidth={screenWidth} sizeTable={sizeTable} />
      </BottomSheetScrollView>
    </BottomSheet>
  );
}
