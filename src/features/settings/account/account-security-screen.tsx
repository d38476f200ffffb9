import { useLingui } from '@lingui/react';
import { useIsFocused } from 'expo-router';
import { DeviceMobileIcon } from 'phosphor-react-native/src/icons/DeviceMobile';
import { PasswordIcon } from 'phosphor-react-native/src/icons/Password';
import { UserMinusIcon } from 'phosphor-react-native/src/icons/UserMinus';
import { useEffect, useState } from 'react';

import { ActionList } from '@/components/ui/action-list';
import { authClient } from '@/data/auth-client';
import { noticeRefusal, useSession } from '@/data/session';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { SettingsPage } from '../settings-page';
import { maskPhone } from './mask-phone';

export function AccountSecurityScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const phone = useSession().data?.user.phoneNumber;
  const hasPassword = useHasPassword();
  return (
    <SettingsPage testID="account-security-screen" title={_('f7dqn-' /* Account and security */)}>
      <ActionList
        items={[
          {
            id: 'change-phone',
            icon: DeviceMobileIcon,
            title: _('A4liJW' /* Change Phone Number */),
            trailingText: phone ? maskPhone(phone) : _('koZ4D8' /* Not linked */),
            onPress: () => navigation.push('/settings/change-phone'),
          },
          {
            id: 'change-password',
            icon: PasswordIcon,
            title:
              hasPassword === false
                ? _('kkWQcg' /* Set a password */)
                : _('MF1rJ-' /* Change password */),
            trailingText:
              hasPassword === undefined
                ? undefined
                : hasPassword
                  ? _('t0BIot' /* Set */)
                  : _('zrG3CN' /* Not set */),
            onPress: () => navigation.push('/settings/change-password'),
          },
        ]}
      />
      <ActionList
        className="mt-row-gap"
        items={[
          {
            id: 'account-deletion',
            icon: UserMinusIcon,
            title: _('n_VY8U' /* Cancel account */),
            tone: 'danger',
            onPress: () => navigation.push('/settings/account-deletion'),
          },
        ]}
      />
    </SettingsPage>
  );
}

/**
 * Undefined until the server has answered, and when it does not. Without a password, each return asks
 * again: whoever comes back from setting one finds it set.
 */
function useHasPassword(): boolean | undefined {
  const isFocused = useIsFocused();
  const [hasPassword, setHasPassword] = useState<boolean>();
  const isSet = hasPassword === true;
  useEffect(() => {
    if (!isFocused || isSet) return;
    let isGone = false;
    authClient
      .$fetch<{ hasPassword?: unknown }>('/set-password', { method: 'GET' })
      .then(({ data, error }) => {
        noticeRefusal(error);
        if (!isGone && typeof data?.hasPassword === 'boolean') setHasPassword(data.hasPassword);
      })
      .catch(() => {});
    return () => {
      isGone = true;
    };
  }, [isFocused, isSet]);
  return hasPassword;
}
