import { useLingui } from '@lingui/react';
import { CoinsIcon } from 'phosphor-react-native/src/icons/Coins';
import { ListIcon } from 'phosphor-react-native/src/icons/List';
import { PackageIcon } from 'phosphor-react-native/src/icons/Package';
import { PencilSimpleIcon } from 'phosphor-react-native/src/icons/PencilSimple';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { useLayoutEffect, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { cn } from '@/components/ui/class-names';
import { Gradient } from '@/components/ui/gradient';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Skeleton } from '@/components/ui/skeleton';
import { DARK_CREATE_COLORS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { FollowDirection } from '@/features/gallery/keys';
import type { UserProfile } from '@/features/people/own-profile';
import { toActivityWebviewHref } from '@/navigation/app-links';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { ProfileBanner } from '../../profile-banner';
import { type ProfileCounts, ProfileStats } from '../../profile-stats';
import { AVATAR_FRAME, type ProfileHeaderLayout, SUMMARY_CONTENT_TOP } from './layout';

type ProfileSummaryProps = {
  profile?: UserProfile;
  /** What stands in for a missing name, too. */
  name: string;
  counts: ProfileCounts;
  isLoading: boolean;
  layout: ProfileHeaderLayout;
  /** Told the height of the content, from which the screen makes the layout. */
  onContentHeightChange: (height: number) => void;
};

/** Who is signed in, how many people know them, and the ways to what they buy and sell. */
export function ProfileSummary({
  profile,
  name,
  counts,
  isLoading,
  layout,
  onContentHeightChange,
}: ProfileSummaryProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const openFollows = (direction: FollowDirection) =>
    navigation.push({ pathname: '/gallery/follows', params: { direction } });
  const about = profile?.description;
  const content = useRef<View>(null);
  const tellHeight = (height = 0) => {
    // A covered screen has none.
    if (height > 0) onContentHeightChange(Math.ceil(height));
  };
  // `onLayout` reports some frames late, and until then the tabs would lie over the entries, or jump.
  useLayoutEffect(() => tellHeight(content.current?.getBoundingClientRect().height));
  return (
    <View
      className="overflow-hidden bg-background"
      pointerEvents="box-none"
      style={{ height: layout.summaryHeight }}
    >
      <ProfileBanner
        imageDelivery="detail"
        recyclingKey={`profile-banner:${profile?.id}`}
        uri={profile?.galleryBanner}
      >
        <Gradient colors={VEIL} locations={VEIL_STOPS} style={StyleSheet.absoluteFill} />
      </ProfileBanner>
      {/* Out of the flow, so that its height does not depend on the one it causes. */}
      <View
        ref={content}
        className="absolute inset-x-page-gutter"
        onLayout={({ nativeEvent }) => tellHeight(nativeEvent.layout.height)}
        pointerEvents="box-none"
        style={{ top: layout.topInset + SUMMARY_CONTENT_TOP }}
      >
        <View className="flex-row gap-4" pointerEvents="box-none">
          <Pressable
            accessibilityLabel={_('PDNRto' /* Change avatar */)}
            className="active:opacity-pressed"
            onPress={() => navigation.push('/settings/profile-edit/avatar')}
            role="button"
            style={styles.avatarFrame}
          >
            {isLoading ? (
              <Skeleton className="size-[70px] rounded-full" />
            ) : (
              <UserAvatar
                className="size-[70px]"
                imageDelivery="thumbnail"
                name={name}
                uri={profile?.image}
              />
            )}
            <View className="absolute right-0 bottom-0 size-[22px] items-center justify-center rounded-full border-2 border-background bg-muted-surface">
              <Icon as={PencilSimpleIcon} size={12} />
            </View>
          </Pressable>
          <Pressable
            accessibilityLabel={_('6gQVMl' /* Edit profile */)}
            className="min-w-0 flex-1 justify-center active:opacity-pressed"
            hitSlop={2}
            onPress={() => navigation.push('/settings/profile-edit')}
            role="button"
          >
            {isLoading ? (
              <Skeleton className="h-[18px] w-[118px]" />
            ) : (
              <Typography numberOfLines={2} role="heading" type="h5" weight="medium">
                {name}
              </Typography>
            )}
          </Pressable>
        </View>
        <ProfileStats counts={counts} gap="max-w-5" onOpenFollows={openFollows} />
        {isLoading ? (
          <Skeleton className="mt-2 mb-1 h-3 w-56 rounded-sm" />
        ) : about?.trim() ? (
          <Typography
            className="mt-1"
            color="muted"
            numberOfLines={4}
            style={styles.untouched}
            type="body-xs"
          >
            {about}
          </Typography>
        ) : null}
        <QuickEntries
          canManage={profile?.creatorVerified === true}
          // On the narrowest phones, words would break beside their icons.
          isStacked={layout.isStacked || layout.viewportWidth < 360}
        />
        {profile?.creatorVerified === false && (
          <ProfileActionRow
            actionLabel={_('-hSuxO' /* Start creating → */)}
            label={_('gLVefG' /* Become a creator and earn from your designs */)}
            onPress={() => navigation.push(toActivityWebviewHref('creatorIncentive'))}
          />
        )}
      </View>
    </View>
  );
}

type QuickEntriesProps = { canManage: boolean; isStacked: boolean };

function QuickEntries({ canManage, isStacked }: QuickEntriesProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <View className="mt-3 flex-row gap-2" pointerEvents="box-none">
      <QuickEntry
        icon={ListIcon}
        iconSize={15.5}
        isStacked={isStacked}
        label={_('-u6Dl9' /* Orders */)}
        onPress={() => navigation.push('/orders')}
      />
      <QuickEntry
        icon={ShoppingCartIcon}
        iconSize={13.6}
        isStacked={isStacked}
        label={_('ODM69W' /* Cart */)}
        onPress={() => navigation.push('/cart')}
      />
      {canManage && (
        <QuickEntry
          icon={PackageIcon}
          iconSize={12.9}
          isStacked={isStacked}
          label={_('muPF8d' /* My shop */)}
          onPress={() => navigation.push('/products/manage')}
        />
      )}
      <QuickEntry
        icon={CoinsIcon}
        iconSize={14}
        isStacked={isStacked}
        label={_('fp3l5l' /* Earnings */)}
        onPress={() => navigation.push('/earnings')}
      />
    </View>
  );
}

type QuickEntryProps = {
  icon: IconGlyph;
  iconSize: number;
  label: string;
  /** The icon above the label. */
  isStacked: boolean;
  onPress: () => void;
};

const QuickEntry = ({ icon, iconSize, label, isStacked, onPress }: QuickEntryProps) => (
  <Pressable
    accessibilityLabel={label}
    className={cn(
      'min-h-12 flex-1 items-center justify-center rounded-control bg-card px-1 py-2 active:opacity-pressed',
      isStacked ? 'gap-1' : 'flex-row gap-1.5',
    )}
    onPress={onPress}
    role="button"
  >
    <Icon as={icon} size={iconSize} />
    <Typography align="center" className="shrink" numberOfLines={2} type="body-xs" weight="medium">
      {label}
    </Typography>
  </Pressable>
);

type ProfileActionRowProps = { label: string; actionLabel: string; onPress: () => void };

const ProfileActionRow = ({ label, actionLabel, onPress }: ProfileActionRowProps) => (
  <Pressable
    accessibilityLabel={label}
    className="mt-2.5 min-h-12 flex-row flex-wrap content-center items-center justify-between gap-x-3 gap-y-1 rounded-card-tight bg-card px-4 py-2 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <Typography className="shrink" numberOfLines={2} type="body-sm" weight="medium">
      {label}
    </Typography>
    <Typography
      className="shrink text-content-brand"
      numberOfLines={2}
      type="body-xs"
      weight="medium"
    >
      {actionLabel}
    </Typography>
  </Pressable>
);

const SHADE = 'rgba(11,11,14,0.45)';
const VEIL = [SHADE, SHADE, DARK_CREATE_COLORS.background] as const;
const VEIL_STOPS = [0, 0.45, 1] as const;

const styles = StyleSheet.create({
  avatarFrame: { width: AVATAR_FRAME, height: AVATAR_FRAME },
  untouched: { pointerEvents: 'none' },
});
