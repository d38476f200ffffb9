import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Input, Textarea } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';

import { EditSheetHeader } from './edit-sheet-header';
import { useDraftText } from './use-draft-text';

type EditTextSheetProps = {
  visible: boolean;
  onClose: () => void;
  title: string;
  initialValue: string;
  multiline?: boolean;
  maxLength?: number;
  /** For a text that is not empty, without the spaces around it. */
  minLength?: number;
  placeholder: string;
  allowEmpty?: boolean;
  isSaving: boolean;
  /** Gets the text as it was typed, and closes the sheet once that is saved. */
  onSave: (text: string) => void;
};

export function EditTextSheet({ visible, onClose, ...form }: EditTextSheetProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheet
      accessibilityLabel={form.title}
      bottomSpacing={Math.max(bottom, 24)}
      maxContentHeight={form.multiline ? 480 : 240}
      onClose={onClose}
      visible={visible}
    >
      <TextForm onCancel={onClose} {...form} />
    </BottomSheet>
  );
}

type TextFormProps = Omit<EditTextSheetProps, 'visible' | 'onClose'> & { onCancel: () => void };

/** Begins with the current text each time the sheet opens. */
function TextForm({
  title,
  initialValue,
  multiline = false,
  maxLength,
  minLength = 0,
  placeholder,
  allowEmpty = false,
  isSaving,
  onCancel,
  onSave,
}: TextFormProps) {
  const [text, setText] = useDraftText(initialValue);
  const { length } = text.trim();
  const canSave = length === 0 ? allowEmpty : length >= minLength;
  const field = {
    accessibilityLabel: title,
    autoFocus: true,
    maxLength,
    onChangeText: setText,
    placeholder,
    value: text,
    variant: 'bare',
  } as const;
  return (
    <>
      <EditSheetHeader
        canSave={canSave}
        isSaving={isSaving}
        onCancel={onCancel}
        onSave={() => onSave(text)}
        title={title}
      />
      <View className="mx-panel-inset mt-2 shrink gap-2 rounded-control bg-muted-surface px-4 py-3">
        {multiline ? (
          // On a short phone, the keyboard leaves less.
          <Textarea className="shrink" numberOfLines={7} {...field} />
        ) : (
          <Input {...field} />
        )}
        {maxLength !== undefined && (
          <Typography align="end" className="text-xs" color="muted">
            {text.length}/{maxLength}
          </Typography>
        )}
      </View>
    </>
  );
}
