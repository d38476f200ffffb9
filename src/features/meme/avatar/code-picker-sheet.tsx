import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { LiveRegion } from '@/components/ui/live-region';
import { LoadError } from '@/components/ui/load-error';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import { ChoiceChip } from '../choice-chip';
import type { CodeOption } from './code-options';

type CodePickerSheetProps = {
  visible: boolean;
  options: CodeOption[];
  selected: string | null;
  loading: boolean;
  errored: boolean;
  onRetry: () => unknown;
  onClose: () => void;
  onSelect: (code: string) => void;
};

/** Chooses a personality type by its code. */
export function CodePickerSheet({
  visible,
  options,
  selected,
  loading,
  errored,
  onRetry,
  onClose,
  onSelect,
}: CodePickerSheetProps) {
  const { _ } = useLingui();
  const isEmpty = options.length === 0;
  const choose = (code: string) => {
    onSelect(code);
    onClose();
  };
  const title = _('PQHT90' /* Choose a type */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      onClose={onClose}
      testID="meme-code-picker"
      visible={visible}
    >
      <SheetHeader title={title} />
      {isEmpty && loading ? (
        <LiveRegion className="items-center gap-3 py-12">
          <Spinner />
          <Typography color="muted" type="body-sm">
            {_('sbTk3Q' /* Loading the types */)}
          </Typography>
        </LiveRegion>
      ) : isEmpty && errored ? (
        <LoadError
          className="py-8"
          isOnCard
          onRetry={onRetry}
          retryLabel={_('YvXpzm' /* Try again */)}
          title={_('ACUvQ3' /* Loading failed */)}
        />
      ) : (
        <View className="shrink">
          <BottomSheetScrollView>
            <View className="flex-row flex-wrap gap-2 px-panel-inset pb-5" role="radiogroup">
              {options.map((option) => (
                <ChoiceChip
                  key={option.code}
                  isSelected={option.code === selected}
                  label={option.code}
                  note={option.cn}
                  onPress={() => choose(option.code)}
                />
              ))}
            </View>
          </BottomSheetScrollView>
        </View>
      )}
    </BottomSheet>
  );
}
