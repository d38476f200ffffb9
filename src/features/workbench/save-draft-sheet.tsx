import { useLingui } from '@lingui/react';
import { BookmarkSimpleIcon } from 'phosphor-react-native/src/icons/BookmarkSimple';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Input } from '@/components/ui/input';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';
import { defaultDraftName } from '@/features/quick-design/open-design';

type SaveDraftSheetProps = {
  visible: boolean;
  /** The user stays. */
  onClose: () => void;
  onSave: (name: string) => void;
  onExit: () => void;
};

/** Asks what becomes of edits that no draft holds. */
export function SaveDraftSheet({ visible, onClose, onSave, onExit }: SaveDraftSheetProps) {
  const { _ } = useLingui();
  const title = _('7Pk6oe' /* Save Draft */);
  return (
    <BottomSheet accessibilityLabel={title} handle onClose={onClose} visible={visible}>
      <SheetHeader onClose={onClose} title={title} />
      <View className="gap-3 px-panel-inset pb-3">
        <Typography color="muted" type="body-sm">
          {_('-lgk51' /* You can continue editing later from your profile */)}
        </Typography>
        <NameForm onSave={onSave} />
        <Button onPress={onExit} variant="ghost">
          {_('Ca2QzD' /* Exit without saving */)}
        </Button>
      </View>
    </BottomSheet>
  );
}

/** Begins with a fresh name each time the sheet opens. */
function NameForm({ onSave }: Pick<SaveDraftSheetProps, 'onSave'>) {
  const { _ } = useLingui();
  const [name, setName] = useState(defaultDraftName);
  const save = (typed: string) => onSave(typed.trim() || defaultDraftName());
  return (
    <>
      <Input
        accessibilityLabel={_('dCC66E' /* Draft name */)}
        autoFocus
        onChangeText={setName}
        onSubmitEditing={({ nativeEvent }) => save(nativeEvent.text)}
        placeholder={_('dCC66E' /* Draft name */)}
        returnKeyType="done"
        selectTextOnFocus
        submitBehavior="submit"
        value={name}
      />
      <Button onPress={() => save(name)}>
        <Icon as={BookmarkSimpleIcon} size={18} />
        <Button.Label>{_('7Pk6oe' /* Save Draft */)}</Button.Label>
      </Button>
    </>
  );
}
