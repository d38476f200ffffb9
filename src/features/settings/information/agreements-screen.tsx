import { useLingui } from '@lingui/react';
import { FileTextIcon } from 'phosphor-react-native/src/icons/FileText';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';

import { ActionList } from '@/components/ui/action-list';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { SettingsPage } from '../settings-page';

export function AgreementsScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <SettingsPage title={_('_bb4t_' /* Terms and policies */)}>
      <ActionList
        items={[
          {
            id: 'user-agreement',
            icon: FileTextIcon,
            title: _('nUPQ76' /* Terms of Service */),
            onPress: () => navigation.push('/legal/user-agreement'),
          },
          {
            id: 'privacy-policy',
            icon: ShieldCheckIcon,
            title: _('7nIkSW' /* Privacy Policy */),
            onPress: () => navigation.push('/legal/privacy-policy'),
          },
        ]}
      />
    </SettingsPage>
  );
}
