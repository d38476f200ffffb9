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
  const candidate = text.trim();
  const { isSaving, save } = useSaveProfileText();
  const canSave = candidate !== '' && candidate.length <= MAX_LENGTH && candidate !== currentName;
  const submit = () => canSave && save({ name: candidate });
  return (
    <ProfileFieldEditShell
      canSave={canSave}
      isSaving={isSaving}
      onSave={submit}
      title={_('mJIuEA' /* Change nickname */)}
    >
      <View className="px-page-gutter pt-2">
        <TextLine
          limit={MAX_LENGTH}
          onChangeText={setText}
          onSubmitEditing={submit}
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
