import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Input, Textarea } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';

import type { CanvasSlot } from './canvas-messages';

type SlotEditSheetProps = {
  /** Null while nothing is edited. */
  slot: CanvasSlot | null;
  currentValue: string | undefined;
  onClose: () => void;
  onConfirm: (key: string, text: string) => void;
};

type Edited = { slot: CanvasSlot; initial: string; isOpen: boolean };

/** From this length on, people write more than fits on one line. */
const LONG_TEXT = 20;

/** Writes the text of one slot. */
export function SlotEditSheet({ slot, currentValue, onClose, onConfirm }: SlotEditSheetProps) {
  const { _ } = useLingui();
  // What was edited last stays while the sheet slides away.
  const [edited, setEdited] = useState<Edited | null>(null);
  const [text, setText] = useState('');
  const initial = currentValue ?? slot?.value ?? '';
  if (slot && !(edited?.isOpen && edited.slot.key === slot.key && edited.initial === initial)) {
    setEdited({ slot, initial, isOpen: true });
    setText(initial);
  }
  if (!slot && edited?.isOpen) setEdited({ ...edited, isOpen: false });

  const shown = slot ?? edited?.slot;
  if (!shown) return null;
  const { key, label, maxLen, required } = shown;
  const isTooLong = text.length > maxLen;
  const fits = (typed: string) => typed.length <= maxLen && !(required && typed.trim() === '');
  const isMultiline = edited?.initial.includes('\n') || maxLen >= LONG_TEXT;
  const field = {
    accessibilityLabel: label,
    autoFocus: true,
    onChangeText: setText,
    placeholder: _('tunYNJ' /* Write: {0} */, { 0: label }),
    value: text,
  };
  const confirm = (typed: string) => {
    if (!fits(typed)) return;
    onConfirm(key, typed);
    onClose();
  };
  return (
    <BottomSheet
      accessibilityLabel={label}
      onClose={onClose}
      testID="meme-slot-sheet"
      visible={slot !== null}
    >
      <View className="gap-4 px-panel-inset pb-4">
        <View className="flex-row items-baseline justify-between gap-3">
          <Typography className="shrink text-lg" role="heading" weight="bold">
            {label}
          </Typography>
          <Typography
            aria-live="polite"
            className={cn('text-sm', isTooLong ? 'text-destructive' : 'text-muted-foreground')}
            weight={isTooLong ? 'bold' : 'normal'}
          >
            {`${text.length}/${maxLen}`}
          </Typography>
        </View>
        {isMultiline ? (
          <Textarea {...field} className="h-24! bg-surface-field!" textAlignVertical="top" />
        ) : (
          <Input
            {...field}
            className="h-12!"
            onSubmitEditing={({ nativeEvent }) => confirm(nativeEvent.text)}
            submitBehavior="submit"
          />
        )}
        <Button disabled={!fits(text)} onPress={() => confirm(text)} variant="primary">
          {_('6Ql6i3' /* Confirm */)}
        </Button>
      </View>
    </BottomSheet>
  );
}
