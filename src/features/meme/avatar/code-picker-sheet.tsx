import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { LoadError } from '@/components/ui/load-error';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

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
  return (
    <BottomSheet onClose={onClose} testID="meme-code-picker" visible={visible}>
      <SheetHeader title={_('PQHT90' /* Choose a type */)} />
      {isEmpty && loading ? (
        <View aria-live="polite" className="items-center gap-3 py-12">
          <Spinner />
          <Typography color="muted" type="body-sm">
            {_('sbTk3Q' /* Loading the types */)}
          </Typography>
        </View>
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
                <CodeChip
                  key={option.code}
                  isSelected={option.code === selected}
                  onPress={() => choose(option.code)}
                  option={option}
                />
              ))}
            </View>
          </BottomSheetScrollView>
        </View>
      )}
    </BottomSheet>
  );
}

type CodeChipProps = { option: CodeOption; isSelected: boolean; onPress: () => void };

/** A type as people know it: its letters, and its name under them. */
export function CodeChip({ option: { code, cn: name }, isSelected, onPress }: CodeChipProps) {
  return (
    <Pressable
      {...ariaState({ checked: isSelected })}
      accessibilityLabel={[code, name].filter(Boolean).join(', ')}
      className={cn(
        'min-h-12 items-center justify-center rounded-control border px-4 py-2 active:opacity-pressed',
        isSelected
          ? 'border-stroke-selected-brand bg-surface-selected-brand'
          : 'border-border bg-card dark:border-input',
      )}
      onPress={onPress}
      role="radio"
    >
      <Typography
        className={cn('text-sm font-black', isSelected && 'text-content-brand')}
        weight="bold"
      >
        {code}
      </Typography>
      {name ? (
        <Typography color="muted" numberOfLines={1} type="body-xs">
          {name}
        </Typography>
      ) : null}
    </Pressable>
  );
}
