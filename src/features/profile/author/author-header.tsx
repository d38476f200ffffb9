import { useLingui } from '@lingui/react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { UserAvatar } from '@/components/ui/avatar';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Gradient } from '@/components/ui/gradient';
import { APP_BAR_LAYOUT, DARK_CREATE_COLORS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { FollowDirection } from '@/features/gallery/keys';
import { FollowButton } from '@/features/gallery/posts/follow-button';
import type { GalleryUserProfile } from '@/features/gallery/posts/schema';
import { formatCount } from '@/lib/format-count';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { resolveProfilePostsCount } from '../posts-count';
import { ProfileBanner } from '../profile-banner';
import { ProfileStats } from '../profile-stats';

export type FollowState = { isFollowing: boolean; isPending: boolean; toggle: () => void };

type AuthorHeaderProps = {
  profile: GalleryUserProfile;
  /** None on one's own page, and while nobody can follow. */
  follow: FollowState | null;
  followers: number;
  following: number;
  onLayout: (event: LayoutChangeEvent) => void;
};

/** Who made all this. Only its buttons take touches; elsewhere a finger scrolls the page below. */
export function AuthorHeader({
  profile,
  follow,
  followers,
  following,
  onLayout,
}: AuthorHeaderProps) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const navigation = useGuardedNavigation();
  const { id, username, displayUsername, name, image, banner, description } = profile;
  const openFollows = (direction: FollowDirection) =>
    navigation.push({ pathname: '/gallery/follows', params: { username, direction, name } });
  return (
    <View
      className="overflow-hidden bg-background px-page-gutter pb-5"
      onLayout={onLayout}
      pointerEvents="box-none"
      style={{ paddingTop: top + APP_BAR_LAYOUT.height }}
    >
      <ProfileBanner imageDelivery="preview" recyclingKey={`author-banner:${id}`} uri={banner}>
        <Gradient colors={VEIL} locations={VEIL_STOPS} style={StyleSheet.absoluteFill} />
      </ProfileBanner>
      <View className="flex-row items-center gap-3" pointerEvents="box-none">
        <UserAvatar
          className="size-[70px]"
          imageDelivery="thumbnail"
          name={name}
          style={styles.untouched}
          uri={image}
        />
        <View className="min-w-0 flex-1" style={styles.untouched}>
          <Typography numberOfLines={2} role="heading" type="h5" weight="bold">
            {name}
          </Typography>
          <Typography color="muted" numberOfLines={1} type="body-xs">
            {`@${displayUsername || username}`}
          </Typography>
        </View>
        {follow && (
          <DoubleTapShield>
            <FollowButton
              displayName={name}
              isFollowing={follow.isFollowing}
              isPending={follow.isPending}
              onPress={follow.toggle}
            />
          </DoubleTapShield>
        )}
      </View>
      <ProfileStats
        counts={{
          posts: resolveProfilePostsCount(profile),
          likes: profile.likesReceived,
          followers,
          following,
        }}
        format={(count) => formatCount(count)}
        gap="max-w-6"
        onOpenFollows={openFollows}
      />
      <Typography
        className="mt-1"
        color="muted"
        numberOfLines={4}
        style={styles.untouched}
        type="body-xs"
      >
        {description || _('imFTrn' /* No bio yet */)}
      </Typography>
    </View>
  );
}

const { background } = DARK_CREATE_COLORS;
const VEIL = [`${background}8a`, `${background}d1`, background] as const;
const VEIL_STOPS = [0, 0.58, 1] as const;

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
