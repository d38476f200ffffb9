import { useLingui } from '@lingui/react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import type { UserProfile } from '@/features/people/own-profile';

import type { ProfileCounts } from '../../profile-stats';
import type { ProfileSection } from '../sections';
import type { ProfileHeaderLayout } from './layout';
import { ProfileSummary } from './profile-summary';
import { ProfileTabBar } from './tab-bar';
import { ProfileTopChrome } from './top-chrome';

type ProfileHeaderProps = {
  profile?: UserProfile;
  counts: ProfileCounts;
  isLoading: boolean;
  layout: ProfileHeaderLayout;
  onContentHeightChange: (height: number) => void;
  activeSection: ProfileSection;
  onSectionChange: (section: ProfileSection) => void;
  headerOffset: SharedValue<number>;
  pageProgress: SharedValue<number>;
  onSharePress?: () => void;
  shareDisabled?: boolean;
};

/**
 * Lies over the pages and moves up with the active one, until only the bar and the tabs are left.
 * Only its controls take touches: anywhere else a finger scrolls the page below.
 */
export function ProfileHeader({
  profile,
  counts,
  isLoading,
  layout,
  onContentHeightChange,
  activeSection,
  onSectionChange,
  headerOffset,
  pageProgress,
  onSharePress,
  shareDisabled,
}: ProfileHeaderProps) {
  const { _ } = useLingui();
  const name = profile?.name || _('_6RpC6' /* User */);
  const { collapseDistance, headerHeight } = layout;
  const pixelRatio = PixelRatio.get();
  const collapsing = useAnimatedStyle(() => {
    const offset = Math.min(Math.max(headerOffset.get(), 0), collapseDistance);
    return { transform: [{ translateY: -Math.round(offset * pixelRatio) / pixelRatio }] };
  });
  return (
    <View pointerEvents="box-none" style={[styles.header, { height: headerHeight }]}>
      <Animated.View pointerEvents="box-none" style={collapsing}>
        <ProfileSummary
          counts={counts}
          isLoading={isLoading}
          layout={layout}
          name={name}
          onContentHeightChange={onContentHeightChange}
          profile={profile}
        />
        <View className="bg-background">
          <ProfileTabBar
            activeSection={activeSection}
            layout={layout}
            onSectionChange={onSectionChange}
            pageProgress={pageProgress}
          />
        </View>
      </Animated.View>
      <ProfileTopChrome
        headerOffset={headerOffset}
        isLoading={isLoading}
        layout={layout}
        name={name}
        onSharePress={onSharePress}
        profile={profile}
        shareDisabled={shareDisabled}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
});
