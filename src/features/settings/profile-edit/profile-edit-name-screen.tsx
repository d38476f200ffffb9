import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';
import { useUserProfile } from '@/features/people/own-profile';

import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { TextLine } from './text-line';
import { useSaveProfileText, useTypedText } from './use-profile-text';

const MAX_LENGTH = 50;

export function ProfileEditNameScreen() {
  const { _ } = useLingui();
  const currentName = useUserProfile().data?.name ?? '';
  const [text, setText] = useTypedText(currentName);
  const { isSaving, save } = useSaveProfileText();
  const canSave = (name: string) =>
    name !== '' && name.length <= MAX_LENGTH && name !== currentName;
  const submit = (typed: string) => {
    const name = typed.trim();
    if (canSave(name)) save({ name });
  };
  return (
    <ProfileFieldEditShell
      canSave={canSave(text.trim())}
      isSaving={isSaving}
      onSave={() => submit(text)}
      title={_('mJIuEA' /* Change nickname */)}
    >
      <View className="px-page-gutter pt-2">
        <TextLine
          limit={MAX_LENGTH}
          onChangeText={setText}
          onSubmitEditing={({ nativeEvent }) => submit(nativeEvent.text)}
          placeholder={_('2nkXFJ' /* Enter nickname */)}
          value={text}
        />
        <Typography className="mt-2 px-4" color="muted" type="body-xs">
          {_('VLlWd9' /* Up to {MAX_LENGTH} characters */, { MAX_LENGTH })}
        </Typography>
      </View>
    </ProfileFieldEditShell>
  );
}
