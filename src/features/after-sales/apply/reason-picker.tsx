/*
 * Shows the chosen reason as a pressable row and lets the user change it in a bottom sheet. The
 * choice itself belongs to the parent and comes in as value, while the picker keeps only the stage
 * of its sheet. That stage goes from closed to open on a press, to closing on a choice or a
 * cancel, and back to closed once the sheet reports that it is gone.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useState } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ariaState } from '@/components/ui/accessibility-state';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { ChoiceRow } from '@/components/ui/choice-row';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { SheetCancelRow } from '../page-kit';
import type { AfterSaleOptions } from '../schema';

/**
 * The largest share of the window's height that the sheet's content may take.
 */
const MOST_OF_WINDOW = 0.75;

type Reasons = AfterSaleOptions['reasons'];

type ReasonPickerProps = {
  reasons: Reasons;
  value: string;
  disabled: boolean;
  onChange: (code: string) => void;
};

export function ReasonPicker({ reasons, value, disabled, onChange }: ReasonPickerProps) {
  const { _ } = useLingui();
  // It opens again only when the last sheet is gone.
  const [sheet, setSheet] = useState<'closed' | 'open' | 'closing'>('closed');
  // Undefined when value matches none of the reasons. The row then shows the prompt in a muted
  // colour instead of a label.
  const chosen = reasons.find(({ code }) => code === value);
  const text = chosen?.label ?? _('f9SlKF' /* Choose a reason for the whole order */);
  const isOpen = sheet === 'open';
  // Pressing is blocked in the closing stage too, but only the disabled prop dims the row, so it
  // doesn't flicker each time the sheet opens and closes.
  const isDisabled = disabled || sheet !== 'closed';
  // Goes to closing and not straight to closed, so the row stays blocked until onDismissed
  // arrives.
  const close = () => setSheet('closing');
  return (
    <>
      <Pressable
        {...ariaState({ disabled: isDisabled, expanded: isOpen })}
        accessibilityLabel={_('XkMenS' /* Reason for the request */)}
        accessibilityValue={{ text }}
        className={cn(
          'flex-row items-center gap-3 rounded-card border border-border bg-card p-panel-inset active:opacity-pressed',
          disabled && 'opacity-disabled',
        )}
        disabled={isDisabled}
        onPress={() => setSheet('open')}
        role="button"
      >
        <View className="flex-1 gap-0.5">
          <Typography weight="semibold">{_('8PddDT' /* Reason (required) */)}</Typography>
          <Typography color={chosen ? 'default' : 'muted'} type="body-sm">
            {text}
          </Typography>
        </View>
        <Icon as={CaretRightIcon} className="text-icon-secondary" />
      </Pressable>
      <ReasonSheet
        onClose={close}
        onDismissed={() => setSheet('closed')}
        onSelect={(code) => {
          // Choosing hands the code to the parent and closes the sheet in one go, with no separate
          // step to confirm. The reason already selected can be picked again and is reported like
          // any other.
          onChange(code);
          close();
        }}
        reasons={reasons}
        value={value}
        visible={isOpen && !disabled}
      />
    </>
  );
}

type ReasonSheetProps = Pick<ReasonPickerProps, 'reasons' | 'value'> & {
  visible: boolean;
  onSelect: (code: string) => void;
  onClose: () => void;
  onDismissed: () => void;
};

/**
 * Takes no choices once visible is false: the rows and the cancel row are disabled while the sheet
 * is on its way out, so a late second tap can't change the reason just picked.
 */
function ReasonSheet(props: ReasonSheetProps) {
  const { visible, reasons, value, onSelect, onClose, onDismissed } = props;
  const { _ } = useLingui();
  const { height } = useWindowDimensions();
  // The inset limits the sheet only where it is more than a quarter of the height. With a height
  // of 800 and a top of 50 the limits are 600 and 750, and 600 counts; with a height of 160 they
  // are 120 and 110, and 110 counts.
  const { top } = useSafeAreaInsets();
  const label = _('XkMenS' /* Reason for the request */);
  return (
    <BottomSheet
      accessibilityLabel={label}
      maxContentHeight={Math.min(height * MOST_OF_WINDOW, height - top)}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <BottomSheetScrollView className="shrink" testID="after-sale-reasons">
        <View accessibilityLabel={label} role="radiogroup">
          {reasons.map((reason, index) => (
            <View key={reason.code}>
              {index > 0 && <View className="mx-4 h-px bg-border" />}
              <ChoiceRow
                disabled={!visible}
                label={reason.label}
                mark="tick"
                onPress={() => onSelect(reason.code)}
                selected={reason.code === value}
              />
            </View>
          ))}
        </View>
      </BottomSheetScrollView>
      <View testID="after-sale-reasons-footer">
        <SheetCancelRow disabled={!visible} onPress={onClose} />
      </View>
    </BottomSheet>
  );
}
