import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Textarea } from '@/components/ui/input';
import { useUserProfile } from '@/features/people/own-profile';

import { SETTINGS_CARD } from '../settings-page';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { TextCounter } from './text-line';
import { useSaveProfileText, useTypedText } from './use-profile-text';

const MAX_LENGTH = 600;

export function ProfileEditDescriptionScreen() {
  const { _ } = useLingui();
  const currentText = useUserProfile().data?.description ?? '';
  const [text, setText] = useTypedText(currentText);
  const { isSaving, save } = useSaveProfileText();
  return (
    <ProfileFieldEditShell
      canSave={text !== currentText && text.length <= MAX_LENGTH}
      isSaving={isSaving}
      onSave={() => save({ description: text || null })}
      title={_('WcoCDg' /* Edit bio */)}
    >
      <View className="px-page-gutter pt-2">
        <View className={cn(SETTINGS_CARD, 'gap-2 p-4')}>
          <Textarea
            accessibilityLabel={_('M_YKUY' /* Write a few words … */)}
            autoFocus
            maxLength={MAX_LENGTH}
            numberOfLines={8}
            onChangeText={setText}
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
