import { useLingui } from '@lingui/react';
import { GearIcon } from 'phosphor-react-native/src/icons/Gear';
import { StyleSheet, View } from 'react-native';
import Animated, {
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';

import { AppBarAction } from '@/components/ui/app-bar';
import { UserAvatar } from '@/components/ui/avatar';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Icon } from '@/components/ui/icon';
import { useScrollReveal } from '@/components/ui/scroll-header';
import { ShareIcon } from '@/components/ui/share-icon';
import { Skeleton } from '@/components/ui/skeleton';
import { APP_BAR_LAYOUT, DARK_CREATE_COLORS } from '@/components/ui/tokens';
import { openCustomerService } from '@/features/customer-service/customer-service';
import type { UserProfile } from '@/features/people/own-profile';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { ProfileHeaderLayout } from './layout';

const { height, actionIconSize, minimumTouchTarget } = APP_BAR_LAYOUT;
/** From its place to just below the bar. */
const HIDDEN_TRAVEL = (height + actionIconSize) / 2;

type ProfileTopChromeProps = {
  profile?: UserProfile;
  name: string;
  isLoading: boolean;
  layout: ProfileHeaderLayout;
  headerOffset: SharedValue<number>;
  /** Without it there is nothing to share. */
  onSharePress?: () => void;
  shareDisabled?: boolean;
};

/** The bar that stays: see-through above the banner, and solid with a small portrait later. */
export function ProfileTopChrome({
  profile,
  name,
  isLoading,
  layout: { topInset, compactHeight, revealOffset, hideOffset },
  headerOffset,
  onSharePress,
  shareDisabled = false,
}: ProfileTopChromeProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { transition } = useScrollReveal(headerOffset, {
    showAt: revealOffset,
    hideAt: hideOffset,
  });
  const veil = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(
      headerOffset.get(),
      [0, revealOffset],
      ['rgba(11,11,14,0)', DARK_CREATE_COLORS.background],
    ),
  }));
  const rising = useAnimatedStyle(() => ({
    transform: [{ translateY: HIDDEN_TRAVEL * (1 - transition.get()) }],
  }));
  return (
    <Animated.View style={[styles.chrome, { height: compactHeight }, veil]}>
      <Animated.View
        aria-hidden
        pointerEvents="none"
        style={[styles.portrait, { top: topInset + (height - actionIconSize) / 2 }, rising]}
      >
        {isLoading ? (
          <Skeleton className="size-6 rounded-full" />
        ) : (
          <UserAvatar className="size-6" name={name} uri={profile?.image} />
        )}
      </Animated.View>
      <View style={[styles.actions, { top: topInset + (height - minimumTouchTarget) / 2 }]}>
        <AppBarAction
          accessibilityLabel={_('aGeRLL' /* Contact support */)}
          onPress={() => void openCustomerService({ source: 'other' })}
        >
          <Icon as={CustomerServiceIcon} className="text-media-foreground" size={actionIconSize} />
        </AppBarAction>
        {onSharePress && (
          <AppBarAction
            accessibilityLabel={_('xPhRev' /* Share my shop */)}
            aria-disabled={shareDisabled}
            onPress={shareDisabled ? undefined : onSharePress}
          >
            <ShareIcon size={actionIconSize} tone="inverse" />
          </AppBarAction>
        )}
        <AppBarAction
          accessibilityLabel={_('flJD55' /* Settings */)}
          onPress={() => navigation.push('/settings')}
        >
          <Icon as={GearIcon} size={actionIconSize} />
        </AppBarAction>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  chrome: { position: 'absolute', top: 0, left: 0, right: 0, overflow: 'hidden' },
  portrait: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  actions: {
    position: 'absolute',
    right: 0,
    height: minimumTouchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: minimumTouchTarget - APP_BAR_LAYOUT.actionSize,
    paddingRight: (minimumTouchTarget - APP_BAR_LAYOUT.actionSize) / 2,
  },
});
