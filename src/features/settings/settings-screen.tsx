import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { BellIcon } from 'phosphor-react-native/src/icons/Bell';
import { EnvelopeIcon } from 'phosphor-react-native/src/icons/Envelope';
import { EyeSlashIcon } from 'phosphor-react-native/src/icons/EyeSlash';
import { FileTextIcon } from 'phosphor-react-native/src/icons/FileText';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { ScanIcon } from 'phosphor-react-native/src/icons/Scan';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { SignOutIcon } from 'phosphor-react-native/src/icons/SignOut';
import { TicketIcon } from 'phosphor-react-native/src/icons/Ticket';
import { TranslateIcon } from 'phosphor-react-native/src/icons/Translate';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { Pressable, View } from 'react-native';

import { ActionList, type ActionListItem } from '@/components/ui/action-list';
import { confirm } from '@/components/ui/alert-dialog';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useSession } from '@/data/session';
import { FILING_NUMBER, FILING_SITE } from '@/lib/config';
import { getLogger } from '@/lib/logger';
import { useOneRun } from '@/lib/one-run';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { openUrl } from '@/platform/open-url';

import { appVersion } from './app-version';
import { clearCache } from './clear-cache';
import { useBindingStatus } from './invite-code/queries';
import { SettingsPage } from './settings-page';
import { useSignOut } from './use-sign-out';

const VERSION = appVersion ?? '0.9.0';

const logger = getLogger('SETTINGS');

type Section = { id: string; title?: string; items: ActionListItem[] };

export function SettingsScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const isSignedIn = Boolean(useSession().data?.user);
  const binding = useBindingStatus();
  const mayBind = isSignedIn && binding.isSuccess && binding.data.bound === false;
  const [confirmSignOut, isSigningOut] = useConfirmSignOut();

  const emptyCache = useOneRun(async () => {
    try {
      await clearCache();
      showToast(_('Wa8F_B' /* Cache cleared */));
    } catch (error) {
      logger.warn('Clearing the cache failed', error);
      showError(_('jOW5WY' /* That didn't work. … */));
    }
  });

  const page = (
    id: string,
    icon: ActionListItem['icon'],
    title: string,
    path: string,
  ): ActionListItem => ({ id, icon, title, onPress: () => navigation.push(path) });

  const account: Section = {
    id: 'account-security',
    title: _('cBJjC2' /* Account */),
    items: [
      page('profile', UserIcon, _('iMCVfa' /* Edit profile */), '/settings/profile-edit'),
      page(
        'account-security',
        ShieldCheckIcon,
        _('f7dqn-' /* Account and security */),
        '/settings/account-security',
      ),
      page('privacy', EyeSlashIcon, _('3NVqpi' /* Privacy */), '/settings/privacy'),
      page('addresses', MapPinIcon, _('5xNPrh' /* Shipping Address */), '/address'),
    ],
  };
  const inviteCode = page(
    'invite-code',
    TicketIcon,
    _('bXbtse' /* Invite code */),
    '/settings/invite-code',
  );
  const general: Section = {
    id: 'general',
    title: _('oNWnYZ' /* General */),
    items: [
      ...(mayBind ? [inviteCode] : []),
      page('scan', ScanIcon, _('pAatOM' /* Scan */), '/scan'),
      page('language', TranslateIcon, _('bJIN8W' /* Language */), '/settings/language'),
      page('notifications', BellIcon, _('8akqWy' /* Notifications */), '/settings/notifications'),
      {
        id: 'clear-cache',
        icon: TrashIcon,
        title: _('ff330E' /* Clear cache */),
        onPress: emptyCache,
        disclosure: false,
      },
    ],
  };
  const about: Section = {
    id: 'about',
    title: _('iw-qKq' /* About */),
    items: [
      page(
        'agreements',
        FileTextIcon,
        _('_bb4t_' /* Terms and policies */),
        '/settings/agreements',
      ),
      page('contact', EnvelopeIcon, _('J0CfpT' /* Contact us */), '/legal/contact'),
      {
        id: 'version',
        icon: InfoIcon,
        title: _('YS-bsM' /* Version */),
        trailingText: `v${VERSION}`,
        disclosure: false,
      },
    ],
  };
  const session: Section = {
    id: 'session',
    items: [
      {
        id: 'logout',
        icon: SignOutIcon,
        title: _('S-k6_I' /* Sign Out */),
        onPress: confirmSignOut,
        tone: 'danger',
        disclosure: false,
        pending: isSigningOut,
      },
    ],
  };
  const sections = isSignedIn ? [account, general, about, session] : [general, about];
  return (
    <SettingsPage testID="settings-screen" title={_('flJD55' /* Settings */)}>
      <View className="gap-5">
        {sections.map(({ id, title, items }) => (
          <View className="gap-2" key={id}>
            {title && (
              <Typography
                className="px-1"
                color="muted"
                role="heading"
                type="body-xs"
                weight="semibold"
              >
                {title}
              </Typography>
            )}
            <ActionList items={items} />
          </View>
        ))}
      </View>
      <Footer />
    </SettingsPage>
  );
}

function useConfirmSignOut() {
  const { _ } = useLingui();
  const router = useRouter();
  const whenFocused = useNavigateWhenFocused();
  // Whatever has been opened meanwhile stays open.
  const [signOut, isSigningOut] = useSignOut(() => whenFocused(() => router.dismissTo('/')));
  const ask = () =>
    confirm({
      title: _('S-k6_I' /* Sign Out */),
      message: _('0nlq0x' /* Are you sure you want to sign out? */),
      label: _('AM-JHD' /* Sign Out */),
      isDestructive: true,
      onConfirm: signOut,
    });
  return [ask, isSigningOut] as const;
}

function Footer() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <View className="mt-8 items-center gap-2">
      <Typography
        className="text-tertiary-foreground"
        type="body-xs"
      >{`Parvelo v${VERSION}`}</Typography>
      <FooterLink label={FILING_NUMBER} onPress={() => void openUrl(FILING_SITE).catch(() => {})} />
      <View className="flex-row items-center gap-3">
        <FooterLink
          label={_('p2WKe0' /* Personal information list */)}
          onPress={() => navigation.push('/settings/collected-info')}
        />
        <View className="h-3 w-px bg-border" />
        <FooterLink
          label={_('bm4Owq' /* Third-party sharing list */)}
          onPress={() => navigation.push('/legal/third-party-sharing')}
        />
      </View>
    </View>
  );
}

const FooterLink = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable className="shrink active:opacity-pressed" hitSlop={8} onPress={onPress} role="link">
    <Typography align="center" color="muted" type="body-xs">
      {label}
    </Typography>
  </Pressable>
);
