/*
 * Shows the signed-in user's avatar, name and description, four counts, and shortcuts to orders
 * and the cart. The session's user drives everything: the username asks for the profile, the id
 * for the follow counts, and without a user nothing is drawn. Both answers may come later than the
 * first render, so the counts start from fallbacks. Follower and following counts open the follows
 * page in their own direction, while posts and likes are plain figures.
 */
import { useLingui } from '@lingui/react';
import { ListIcon } from 'phosphor-react-native/src/icons/List';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { Pressable, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useSession } from '@/data/session';
import type { FollowDirection } from '@/features/gallery/keys';
import {
  useGalleryFollowCounts,
  useGalleryUserProfile,
} from '@/features/gallery/posts/post-queries';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { resolveProfilePostsCount } from './posts-count';

/** Who is signed in, how many people know them, and the way to what they bought. */
export function ProfileSummary() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const user = useSession().data?.user;
  // Both queries stand before the early return because React needs the same hooks in the same
  // order on each render. A missing user therefore reaches them as an empty username and an
  // undefined id.
  const { data: profile } = useGalleryUserProfile(user?.username ?? '');
  const { data: follows } = useGalleryFollowCounts(user?.id);
  if (!user) return null;
  // Called while rendering, it only returns the press handler; the push happens once that handler
  // runs.
  const openFollows = (direction: FollowDirection) => () =>
    navigation.push({ pathname: '/gallery/follows', params: { direction } });
  const { followers = 0, following = 0 } = follows ?? {};
  // A description made of spaces alone trims to an empty string, which counts as false below, so
  // no blank line is left under the name.
  const about = profile?.description?.trim();
  return (
    <View className="gap-3 px-page-gutter pt-4 pb-2">
      <View className="flex-row items-center gap-4">
        <UserAvatar
          className="size-[70px]"
          imageDelivery="thumbnail"
          name={user.name}
          uri={user.image}
        />
        <View className="min-w-0 flex-1 gap-1">
          <Typography className="text-lg" numberOfLines={2} role="heading" weight="bold">
            {user.name}
          </Typography>
          {about ? (
            <Typography className="text-xs text-muted-foreground" numberOfLines={4}>
              {about}
            </Typography>
          ) : null}
        </View>
      </View>
      <View className="flex-row flex-wrap gap-x-5 gap-y-1">
        <Count label={_('i3zn1h' /* Posts */)} value={resolveProfilePostsCount(profile)} />
        <Count label={_('D6Kc60' /* Likes */)} value={profile?.likesReceived ?? 0} />
        <Count
          accessibilityLabel={_('_gfcEm' /* View followers, {0} */, { 0: followers })}
          label={_('yWV9xq' /* Followers */)}
          onPress={openFollows('followers')}
          value={followers}
        />
        <Count
          accessibilityLabel={_('opxp3w' /* View who you follow, {0} */, { 0: following })}
          label={_('jg5b9r' /* Following */)}
          onPress={openFollows('following')}
          value={following}
        />
      </View>
      <View className="flex-row gap-2">
        <QuickEntry
          icon={ListIcon}
          label={_('-u6Dl9' /* Orders */)}
          onPress={() => navigation.push('/orders')}
        />
        <QuickEntry
          icon={ShoppingCartIcon}
          label={_('ODM69W' /* Cart */)}
          onPress={() => navigation.push('/cart')}
        />
      </View>
    </View>
  );
}

type CountProps = {
  label: string;
  value: number;
  /**
   * Replaces the spoken "label value" altogether, so a caller that sets it has to put the number
   * into the text itself.
   */
  accessibilityLabel?: string;
  onPress?: () => void;
};

/**
 * Without `onPress` the count is disabled and has no button role, yet it stays one accessible
 * element that is read as a whole, such as "Likes 12".
 */
const Count = ({ label, value, accessibilityLabel, onPress }: CountProps) => (
  <Pressable
    accessibilityLabel={accessibilityLabel ?? `${label} ${value}`}
    accessible
    className="flex-row items-baseline gap-1.5 active:opacity-pressed"
    disabled={!onPress}
    hitSlop={8}
    onPress={onPress}
    role={onPress && 'button'}
  >
    <Typography className="text-xl" weight="medium">
      {value}
    </Typography>
    <Typography className="text-xs text-muted-foreground">{label}</Typography>
  </Pressable>
);

type QuickEntryProps = { icon: IconGlyph; label: string; onPress: () => void };

const QuickEntry = ({ icon, label, onPress }: QuickEntryProps) => (
  <Pressable
    accessibilityLabel={label}
    className="min-h-12 flex-1 flex-row items-center justify-center gap-2 rounded-control bg-card p-2 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <Icon as={icon} size={16} />
    <Typography align="center" className="shrink text-xs" numberOfLines={2} weight="medium">
      {label}
    </Typography>
  </Pressable>
);
