import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Skeleton } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useUsernameInfo } from '@/features/people/own-profile';
import { extractApiErrorCode } from '@/lib/api-errors';
import { useGoBackWhenFocused } from '@/navigation/go-back';

import { SETTINGS_CARD } from '../settings-page';
import { textFailure, useSaveAndLeave } from './save-and-leave';
import { ProfileFieldEditShell } from './profile-field-edit-shell';
import { useChangeUsername } from './mutations';
import { TextLine } from './text-line';
import { useTypedText } from './use-profile-text';
import { useUsernameAvailability } from './use-username-availability';
import {
  getUsernameErrorMessage,
  LONGEST_USERNAME,
  validateUsernameFormat,
} from './username-rules';

export function ProfileEditUsernameScreen() {
  const { _ } = useLingui();
  const { data: info, isPending } = useUsernameInfo();
  if (info && !info.canChange) {
    return (
      <ProfileFieldEditShell hideSave title={_('Is9Puo' /* Parvelo ID */)}>
        <View className="px-page-gutter pt-2">
          <View className={cn(SETTINGS_CARD, 'gap-3 p-4')}>
            <Typography selectable weight="medium">
              {info.displayUsername}
            </Typography>
            <View className="flex-row gap-2">
              <Icon as={InfoIcon} className="mt-0.5 text-muted-foreground" size={16} />
              <Typography className="flex-1" color="muted" type="body-xs">
                {_('ivFt1R' /* You can change your Parvelo ID once, … */)}
              </Typography>
            </View>
          </View>
        </View>
      </ProfileFieldEditShell>
    );
  }
  return <UsernameForm info={info} isPending={isPending} />;
}

type UsernameFormProps = Pick<ReturnType<typeof useUsernameInfo>, 'isPending'> & {
  info: ReturnType<typeof useUsernameInfo>['data'];
};

function UsernameForm({ info, isPending }: UsernameFormProps) {
  const { _ } = useLingui();
  const goBack = useGoBackWhenFocused();
  const [text, setText] = useTypedText(info?.displayUsername ?? '');
  const candidate = text.trim();

  const isCurrent = candidate.toLowerCase() === info?.username?.toLowerCase();
  // A name from before these rules is no mistake of the user's.
  const fault = candidate === '' || isCurrent ? null : validateUsernameFormat(candidate);
  const isOpen = Boolean(info?.canChange) && candidate !== '' && !fault && !isCurrent;
  const { isChecking, isAvailable, isTaken, markTaken } = useUsernameAvailability(
    isOpen ? candidate : null,
  );

  const change = useChangeUsername();
  const saveAndLeave = useSaveAndLeave();
  const canSave = isOpen && isAvailable && !isChecking;
  const send = () =>
    saveAndLeave(() => change.mutateAsync(candidate), {
      success: _('mF12Gl' /* Parvelo ID changed */),
      explain: (error) => {
        switch (extractApiErrorCode(error)) {
          case 'USERNAME_TAKEN':
            markTaken(candidate);
            return _('RqcvvM' /* This Parvelo ID is taken */);
          case 'ALREADY_CHANGED':
            showError(_('sTSrcD' /* Your Parvelo ID has already been changed */));
            goBack();
            return null;
          default:
            return textFailure(error);
        }
      },
    });
  const save = () => {
    if (!canSave || change.isPending) return;
    confirm({
      title: _('3JW-yR' /* Confirm Parvelo ID change */),
      message: _('rCv7mM' /* Once it is “{trimmed}”, … */, { trimmed: candidate }),
      label: _('81gxyF' /* Confirm submit */),
      onConfirm: () => void send(),
    });
  };
  const problem =
    getUsernameErrorMessage(fault) ?? (isTaken ? _('RqcvvM' /* This Parvelo ID is taken */) : null);
  return (
    <ProfileFieldEditShell
      canSave={canSave}
      isSaving={change.isPending}
      onSave={save}
      title={_('biWK-1' /* Change Parvelo ID */)}
    >
      <View className="px-page-gutter pt-2">
        {isPending ? (
          <View className={cn(SETTINGS_CARD, 'h-14 justify-center px-4')}>
            <Skeleton className="h-4 w-32" />
          </View>
        ) : (
          <TextLine
            autoCapitalize="none"
            autoCorrect={false}
            limit={LONGEST_USERNAME}
            onChangeText={setText}
            onSubmitEditing={save}
            placeholder={_('eSf_RO' /* Enter a new Parvelo ID */)}
            value={text}
          >
            {isChecking && <Spinner size={16} />}
            {!isChecking && isAvailable && (
              <Icon as={CheckCircleIcon} className="text-primary" size={18} weight="fill" />
            )}
          </TextLine>
        )}
        {problem && (
          <Typography aria-live="polite" className="mt-2 px-4 text-destructive" type="body-xs">
            {problem}
          </Typography>
        )}
        <Typography className={cn('px-4', problem ? 'mt-1' : 'mt-2')} color="muted" type="body-xs">
          {_('w6K_u6' /* 6 to 15 letters, digits or underscores, … */)}
        </Typography>
      </View>
    </ProfileFieldEditShell>
  );
}
