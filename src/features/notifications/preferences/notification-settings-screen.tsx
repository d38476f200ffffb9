import { useLingui } from '@lingui/react';
import { BellRingingIcon } from 'phosphor-react-native/src/icons/BellRinging';
import { ChatCircleDotsIcon } from 'phosphor-react-native/src/icons/ChatCircleDots';
import { MegaphoneIcon } from 'phosphor-react-native/src/icons/Megaphone';

import { confirm } from '@/components/ui/alert-dialog';
import { LoadError } from '@/components/ui/load-error';
import { useSession } from '@/data/session';
import { SettingsPage } from '@/features/settings/settings-page';
import {
  ToggleCard,
  ToggleDivider,
  ToggleRow,
  TogglesSkeleton,
} from '@/features/settings/toggle-row';
import { queryView } from '@/lib/query-view';

import { useMarketingPrefStore } from './marketing-preference-store';
import { showSaveFailure, useUpdateNotificationPreference } from './mutations';
import { useNotificationPreferences } from './queries';

export function NotificationSettingsScreen() {
  const { _ } = useLingui();
  return (
    <SettingsPage testID="notification-settings" title={_('8akqWy' /* Notifications */)}>
      <Preferences />
    </SettingsPage>
  );
}

function Preferences() {
  const { _ } = useLingui();
  const { data: session, isPending } = useSession();
  const preferences = useNotificationPreferences();
  const view = queryView(preferences);
  // Also when an offline start could not ask who it is: this switch belongs to the phone.
  if (!session && !isPending) {
    return (
      <ToggleCard
        note={_(
          '_1WXaU' /* Campaign notifications are set for this phone. Sign in to choose the others. */,
        )}
      >
        <MarketingRow />
      </ToggleCard>
    );
  }
  if (view === 'loading') return <TogglesSkeleton count={3} />;
  if (view !== 'ready') {
    return (
      <LoadError
        onRetry={preferences.refetch}
        retryLabel={_('YvXpzm' /* Try again */)}
        title={_('mqMpia' /* Loading failed */)}
      />
    );
  }
  return (
    <ToggleCard note={_('2C_-h7' /* Service notifications cover orders, … */)}>
      <AccountRows {...preferences.data} />
      <ToggleDivider />
      <MarketingRow />
    </ToggleCard>
  );
}

function AccountRows({ service = true, community = true }) {
  const { _ } = useLingui();
  const { mutate: update, isPending } = useUpdateNotificationPreference();
  const changeService = (wanted: boolean) => {
    if (wanted) return update({ service: true });
    confirm({
      title: _('n_YlBO' /* Turn off service notifications? */),
      message: _('FWCOZt' /* Messages about orders, deliveries and payouts stay in the … */),
      label: _('FuVQTz' /* Turn off */),
      isDestructive: true,
      onConfirm: () => update({ service: false }),
    });
  };
  return (
    <>
      <ToggleRow
        disabled={isPending}
        icon={BellRingingIcon}
        label={_('kNTtkc' /* Service notifications */)}
        onValueChange={changeService}
        value={service}
      />
      <ToggleDivider />
      <ToggleRow
        disabled={isPending}
        icon={ChatCircleDotsIcon}
        label={_('KdSrT9' /* Interaction notifications */)}
        onValueChange={(wanted) => update({ community: wanted })}
        value={community}
      />
    </>
  );
}

function MarketingRow() {
  const { _ } = useLingui();
  const { enabled, setEnabled } = useMarketingPrefStore();
  return (
    <ToggleRow
      icon={MegaphoneIcon}
      label={_('zdVmC6' /* Campaign notifications */)}
      onValueChange={(wanted) => void setEnabled(wanted).catch(showSaveFailure)}
      value={enabled}
    />
  );
}
