import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Textarea } from '@/components/ui/input';
import { useUserProfile } from '@/features/people/own-profile';
import { useRestartHold } from '@/lib/restart-hold';

import { SETTINGS_CARD } from '../settings-page';
import { textFailure, useFinishSave } from './finish-save';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { useUpdateProfile } from './profile-updates';
import { TextCounter } from './text-line';

const MAX_LENGTH = 600;

export function ProfileEditDescriptionScreen() {
  const { _ } = useLingui();
  const currentText = useUserProfile().data?.description ?? '';
  /** Until something is typed, the field shows what the server has, also when that comes late. */
  const [typed, setTyped] = useState<string>();
  useRestartHold(typed !== undefined);
  const text = typed ?? currentText;

  const update = useUpdateProfile();
  const finish = useFinishSave();
  const canSave = text !== currentText && text.length <= MAX_LENGTH;
  const save = () => {
    if (!canSave || update.isPending) return;
    void finish(update.mutateAsync({ description: text || null }), {
      success: _('3xr18-' /* Saved */),
      explain: textFailure,
    });
  };
  return (
    <ProfileFieldEditShell
      canSave={canSave}
      isSaving={update.isPending}
      onSave={save}
      title={_('WcoCDg' /* Edit bio */)}
    >
      <View className="px-page-gutter pt-2">
        <View className={cn(SETTINGS_CARD, 'gap-2 p-4')}>
          <Textarea
            accessibilityLabel={_('M_YKUY' /* Write a few words … */)}
            autoFocus
            maxLength={MAX_LENGTH}
            numberOfLines={8}
            onChangeText={setTyped}
            placeholder={_('M_YKUY' /* Write a few words … */)}
            textAlignVertical="top"
            value={text}
            variant="bare"
          />
          <TextCounter length={text.length} limit={MAX_LENGTH} />
        </View>
      </View>
    </ProfileFieldEditShell>
  );
}
