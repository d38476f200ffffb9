import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';
import { useUserProfile } from '@/features/people/own-profile';
import { useRestartHold } from '@/lib/restart-hold';

import { textFailure, useFinishSave } from './finish-save';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { useUpdateProfile } from './profile-updates';
import { TextLine } from './text-line';

const MAX_LENGTH = 50;

export function ProfileEditNameScreen() {
  const { _ } = useLingui();
  const currentName = useUserProfile().data?.name ?? '';
  /** Until something is typed, the field shows what the server has, also when that comes late. */
  const [typed, setTyped] = useState<string>();
  useRestartHold(typed !== undefined);
  const text = typed ?? currentName;
  const candidate = text.trim();

  const update = useUpdateProfile();
  const finish = useFinishSave();
  const canSave = candidate !== '' && candidate.length <= MAX_LENGTH && candidate !== currentName;
  const save = () => {
    if (!canSave || update.isPending) return;
    void finish(update.mutateAsync({ name: candidate }), {
      success: _('3xr18-' /* Saved */),
      explain: textFailure,
    });
  };
  return (
    <ProfileFieldEditShell
      canSave={canSave}
      isSaving={update.isPending}
      onSave={save}
      title={_('mJIuEA' /* Change nickname */)}
    >
      <View className="px-page-gutter pt-2">
        <TextLine
          limit={MAX_LENGTH}
          onChangeText={setTyped}
          onSubmitEditing={save}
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
