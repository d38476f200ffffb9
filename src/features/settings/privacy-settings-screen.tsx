import { useLingui } from '@lingui/react';
import { LockIcon } from 'phosphor-react-native/src/icons/Lock';
import { UserFocusIcon } from 'phosphor-react-native/src/icons/UserFocus';
import { UsersThreeIcon } from 'phosphor-react-native/src/icons/UsersThree';

import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { showError } from '@/components/ui/toast';
import { useSession } from '@/data/session';
import { useGalleryUserProfile } from '@/features/gallery/posts/queries';
import { useUsernameInfo } from '@/features/people/own-profile';

import { useUpdateProfile } from './profile-edit/mutations';
import { SettingsPage } from './settings-page';
import { ToggleCard, ToggleDivider, ToggleRow, TogglesSkeleton } from './toggle-row';

export function PrivacySettingsScreen() {
  const { _ } = useLingui();
  const isSignedIn = Boolean(useSession().data?.user);
  const username = useUsernameInfo().data?.username;
  const profile = useGalleryUserProfile((isSignedIn && username) || undefined);
  return (
    <SettingsPage testID="privacy-settings-screen" title={_('3NVqpi' /* Privacy */)}>
      {!isSignedIn ? (
        <EmptyState
          icon={LockIcon}
          title={_('4xOtuf' /* Sign in to manage who can see your lists. */)}
        />
      ) : profile.isError ? (
        <LoadError
          onRetry={profile.refetch}
          retryLabel={_('YvXpzm' /* Try again */)}
          title={_('mqMpia' /* Loading failed */)}
        />
      ) : !profile.data ? (
        <TogglesSkeleton count={2} />
      ) : (
        <Toggles {...profile.data} />
      )}
    </SettingsPage>
  );
}

type TogglesProps = { followersListVisible: boolean; followingListVisible: boolean };

function Toggles({ followersListVisible, followingListVisible }: TogglesProps) {
  const { _ } = useLingui();
  // The profile shows the new value at once, and the former one again after a refusal.
  const { mutateAsync, isPending } = useUpdateProfile();
  const save = (fields: Parameters<typeof mutateAsync>[0]) =>
    mutateAsync(fields).catch(() => showError(_('Ry3kaJ' /* Couldn't save this setting. … */)));
  return (
    <ToggleCard note={_('gisEIx' /* When off, only you can see that list. … */)}>
      <ToggleRow
        disabled={isPending}
        icon={UsersThreeIcon}
        label={_('7MX-Ay' /* Show followers list */)}
        onValueChange={(visible) => save({ followersListVisible: visible })}
        testID="privacy-followers-list-visible"
        value={followersListVisible}
      />
      <ToggleDivider testID="privacy-settings-divider" />
      <ToggleRow
        disabled={isPending}
        icon={UserFocusIcon}
        label={_('Dg2iHu' /* Show following list */)}
        onValueChange={(visible) => save({ followingListVisible: visible })}
        testID="privacy-following-list-visible"
        value={followingListVisible}
      />
    </ToggleCard>
  );
}
