import { useLingui } from '@lingui/react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { UserAvatar } from '@/components/ui/avatar';
import { BackAction } from '@/components/ui/back-action';
import { useScrollReveal } from '@/components/ui/scroll-header';
import { ShareIcon } from '@/components/ui/share-icon';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { FollowButton } from '@/features/gallery/posts/follow-button';
import type { GalleryUserProfile } from '@/features/gallery/posts/schema';
import { useGoBack } from '@/navigation/go-back';

import type { FollowState } from './author-header';

const { height, actionIconSize } = APP_BAR_LAYOUT;
/** From its place to just below the bar. */
const AUTHOR_COMPACT_IDENTITY_HIDDEN_TRAVEL = (height + actionIconSize) / 2;
const AUTHOR_TOP_CHROME_REVEAL_OFFSET = 70;
const AUTHOR_TOP_CHROME_HIDE_OFFSET = 58;
const REVEAL = {
  showAt: AUTHOR_TOP_CHROME_REVEAL_OFFSET,
  hideAt: AUTHOR_TOP_CHROME_HIDE_OFFSET,
};

type AuthorTopChromeProps = {
  headerOffset: SharedValue<number>;
  /** Without one there is only the way back. */
  profile?: GalleryUserProfile;
  follow?: FollowState | null;
  /** Without a shop there is nothing to share. */
  onShare?: () => void;
};

/** The bar that stays; the author comes into it once their large portrait has left. */
export function AuthorTopChrome({ headerOffset, profile, follow, onShare }: AuthorTopChromeProps) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  const { transition, isShown } = useScrollReveal(headerOffset, REVEAL);
  const solid = useAnimatedStyle(() => ({
    opacity: Math.min(Math.max(headerOffset.get() / height, 0), 1),
  }));
  const rising = useAnimatedStyle(() => ({
    opacity: transition.get(),
    transform: [{ translateY: AUTHOR_COMPACT_IDENTITY_HIDDEN_TRAVEL * (1 - transition.get()) }],
  }));
  return (
    <View pointerEvents="box-none" style={[styles.chrome, { height: top + height }]}>
      <Animated.View
        className="bg-background"
        pointerEvents="none"
        style={[StyleSheet.absoluteFill, solid]}
      />
      <AppBar pointerEvents="box-none" style={{ marginTop: top }}>
        <BackAction onPress={goBack} />
        <View className="flex-1" pointerEvents="none" />
        {profile && follow && (
          <Animated.View
            aria-hidden={!isShown}
            pointerEvents={isShown ? 'auto' : 'none'}
            style={rising}
          >
            <FollowButton
              displayName={profile.name}
              isFollowing={follow.isFollowing}
              isPending={follow.isPending}
              onPress={follow.toggle}
            />
          </Animated.View>
        )}
        {onShare && (
          <AppBarAction
            accessibilityLabel={_('HyJh51' /* Share */)}
            className="ml-1"
            edge="trailing"
            onPress={onShare}
          >
            <ShareIcon size={actionIconSize} tone="inverse" />
          </AppBarAction>
        )}
      </AppBar>
      {profile && (
        <Animated.View
          aria-hidden={!isShown}
          pointerEvents="none"
          style={[styles.portrait, { top: top + (height - actionIconSize) / 2 }, rising]}
        >
          <UserAvatar className="size-6" name={profile.name} uri={profile.image} />
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chrome: { position: 'absolute', top: 0, left: 0, right: 0, overflow: 'hidden' },
  portrait: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
});
