import { useLingui } from '@lingui/react';
import { AtIcon } from 'phosphor-react-native/src/icons/At';
import { CameraIcon } from 'phosphor-react-native/src/icons/Camera';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { ClockIcon } from 'phosphor-react-native/src/icons/Clock';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { SealCheckIcon } from 'phosphor-react-native/src/icons/SealCheck';
import { TextAlignLeftIcon } from 'phosphor-react-native/src/icons/TextAlignLeft';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { Fragment } from 'react';
import { Pressable, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useCreatorVerificationStatus } from '@/features/creator/queries';
import { useUsernameInfo, useUserProfile } from '@/features/people/own-profile';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { SETTINGS_CARD, SettingsPage } from '../settings-page';

const DIVIDER = 'ml-12 h-px bg-border';

export function ProfileEditScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  useAuthenticatedRoute('/settings/profile-edit');
  const profile = useUserProfile();
  const username = useUsernameInfo();
  const { image, name, galleryBanner, description } = profile.data ?? {};
  const open = (editor: string) => () => navigation.push(`/settings/profile-edit/${editor}`);
  const rows: NavRowProps[] = [
    {
      icon: ImageIcon,
      label: _('f8io_Z' /* Profile banner */),
      value: galleryBanner ? _('t0BIot' /* Set */) : '',
      placeholder: _('RvnY1G' /* Not set yet */),
      onPress: open('banner'),
    },
    {
      icon: UserIcon,
      label: _('SJr9W6' /* Nickname */),
      value: name,
      placeholder: _('2nkXFJ' /* Enter nickname */),
      onPress: open('name'),
    },
    {
      icon: AtIcon,
      label: _('Is9Puo' /* Parvelo ID */),
      value: username.data?.displayUsername,
      placeholder: _('RvnY1G' /* Not set yet */),
      onPress: open('username'),
    },
    {
      icon: TextAlignLeftIcon,
      label: _('i7WaCZ' /* Bio */),
      value: description,
      placeholder: _('WQ-M3a' /* Say something about yourself */),
      onPress: open('description'),
    },
  ];
  return (
    <SettingsPage testID="profile-edit-screen" title={_('iMCVfa' /* Edit profile */)}>
      <Pressable
        accessibilityLabel={_('8CWHDD' /* Tap to change avatar */)}
        className="items-center gap-3 self-center px-6 py-4 active:opacity-pressed"
        onPress={open('avatar')}
        role="button"
      >
        <View>
          <UserAvatar
            className="size-24 border border-border"
            fallbackVariant="person"
            imageDelivery="thumbnail"
            name={name}
            uri={image}
          />
          <View className="absolute right-0 bottom-0 size-8 items-center justify-center rounded-full border-2 border-surface-grouped bg-secondary">
            <Icon
              as={CameraIcon}
              className="text-secondary-foreground"
              size={16}
              weight="regular"
            />
          </View>
        </View>
        <Typography color="muted" type="body-xs">
          {_('8CWHDD' /* Tap to change avatar */)}
        </Typography>
      </Pressable>
      {profile.isPending || username.isPending ? (
        <ProfileCardsSkeleton />
      ) : (
        <>
          <View className={SETTINGS_CARD}>
            {rows.map((row, index) => (
              <Fragment key={row.label}>
                {index > 0 && <View className={DIVIDER} testID="profile-setting-divider" />}
                <NavRow {...row} />
              </Fragment>
            ))}
          </View>
          <CreatorCertificationStatus />
        </>
      )}
    </SettingsPage>
  );
}

type NavRowProps = {
  icon: IconGlyph;
  label: string;
  value?: string | null;
  placeholder: string;
  onPress: () => void;
};

const NavRow = ({ icon, label, value, placeholder, onPress }: NavRowProps) => (
  <Pressable
    accessibilityLabel={`${label}, ${value || placeholder}`}
    className="min-h-14 flex-row items-center gap-3 px-4 py-2.5 active:bg-surface-pressed"
    onPress={onPress}
    role="button"
  >
    <Icon as={icon} size={20} weight="regular" />
    <Typography className="shrink-0" weight="medium">
      {label}
    </Typography>
    <Typography
      align="end"
      className={cn('flex-1', value ? 'text-foreground' : 'text-tertiary-foreground')}
      numberOfLines={value ? 1 : 2}
      type="body-sm"
    >
      {value || placeholder}
    </Typography>
    <Icon as={CaretRightIcon} className="text-tertiary-foreground" size={16} weight="regular" />
  </Pressable>
);

const ProfileCardsSkeleton = () => (
  <SkeletonPulseGroup className={SETTINGS_CARD}>
    {[0, 1, 2, 3].map((row) => (
      <Fragment key={row}>
        {row > 0 && <View className={DIVIDER} />}
        <View className="h-14 flex-row items-center gap-3 px-4">
          <Skeleton className="size-5" />
          <Skeleton className="h-4 w-16" />
          <Skeleton className="h-4 flex-1" />
        </View>
      </Fragment>
    ))}
  </SkeletonPulseGroup>
);

function CreatorCertificationStatus() {
  const { _ } = useLingui();
  const { data: status, isError } = useCreatorVerificationStatus();
  return (
    <View
      accessible
      className={cn(SETTINGS_CARD, 'mt-row-gap min-h-14 flex-row items-center gap-3 px-4 py-2.5')}
    >
      <Icon as={SealCheckIcon} size={20} weight="regular" />
      <Typography className="flex-1" weight="medium">
        {_('4JpovE' /* Creator verification */)}
      </Typography>
      {!status || isError ? (
        <Skeleton className="h-4 w-16" />
      ) : status.verified ? (
        <State className="text-success" icon={CheckCircleIcon}>
          {_('qXWlCZ' /* Verified */)}
        </State>
      ) : status.taskCompleted ? (
        <State className="text-warning" icon={ClockIcon}>
          {_('9yMN-r' /* Ready to upgrade */)}
        </State>
      ) : (
        <State className="text-muted-foreground">{_('jISmFM' /* Not verified */)}</State>
      )}
    </View>
  );
}

type StateProps = { className: string; icon?: IconGlyph; children: string };

const State = ({ className, icon, children }: StateProps) => (
  <View className="flex-row items-center gap-1.5">
    {icon && <Icon as={icon} className={className} size={16} weight="fill" />}
    <Typography className={className} type="body-sm">
      {children}
    </Typography>
  </View>
);
