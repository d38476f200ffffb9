import { useLingui } from '@lingui/react';
import { LockIcon } from 'phosphor-react-native/src/icons/Lock';
import { UserFocusIcon } from 'phosphor-react-native/src/icons/UserFocus';
import { UsersThreeIcon } from 'phosphor-react-native/src/icons/UsersThree';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Switch } from '@/components/ui/switch';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useSession } from '@/data/session';
import { useGalleryUserProfile } from '@/features/gallery/posts/post-queries';
import { useUsernameInfo } from '@/features/people/own-profile';

import { useUpdateProfile } from './profile-edit/profile-updates';
import { SETTINGS_CARD, SettingsPage } from './settings-page';

const ROW = 'min-h-14 flex-row items-center gap-3 px-4 py-2.5';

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
          title={_('mqMpia' /* Couldn't load. … */)}
        />
      ) : !profile.data ? (
        <TogglesSkeleton />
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
  const { mutate, isPending } = useUpdateProfile();
  const save = (fields: Parameters<typeof mutate>[0]) =>
    mutate(fields, {
      onError: () =>
        showToast({ text: _('Ry3kaJ' /* Couldn't save this setting. … */), preset: 'error' }),
    });
  return (
    <>
      <View className={SETTINGS_CARD}>
        <ToggleRow
          disabled={isPending}
          icon={UsersThreeIcon}
          label={_('7MX-Ay' /* Show followers list */)}
          onValueChange={(visible) => save({ followersListVisible: visible })}
          testID="privacy-followers-list-visible"
          value={followersListVisible}
        />
        <View className="ml-12 h-px bg-border" testID="privacy-settings-divider" />
        <ToggleRow
          disabled={isPending}
          icon={UserFocusIcon}
          label={_('Dg2iHu' /* Show following list */)}
          onValueChange={(visible) => save({ followingListVisible: visible })}
          testID="privacy-following-list-visible"
          value={followingListVisible}
        />
      </View>
      <Typography className="mt-2 px-4" color="muted" type="body-xs">
        {_('gisEIx' /* When off, only you can see that list. … */)}
      </Typography>
    </>
  );
}

type ToggleRowProps = {
  testID: string;
  icon: IconGlyph;
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled: boolean;
};

const ToggleRow = ({ testID, icon, label, value, onValueChange, disabled }: ToggleRowProps) => (
  <View className={ROW}>
    <Icon as={icon} size={20} weight="regular" />
    <Typography className="flex-1">{label}</Typography>
    <Switch
      accessibilityLabel={label}
      checked={value}
      disabled={disabled}
      onCheckedChange={onValueChange}
      testID={testID}
    />
  </View>
);

const TogglesSkeleton = () => (
  <SkeletonPulseGroup className={SETTINGS_CARD}>
    {[0, 1].map((row) => (
      <View className={cn(ROW, 'h-14', row === 0 && 'border-b border-border')} key={row}>
        <Skeleton className="size-5" />
        <Skeleton className="h-4 w-32" />
        <Skeleton className="ml-auto h-[18px] w-8 rounded-full" />
      </View>
    ))}
  </SkeletonPulseGroup>
);
