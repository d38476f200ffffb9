import { useLingui } from '@lingui/react';
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import Animated, {
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
  useReducedMotion,
} from 'react-native-reanimated';

import { AnimatedTypography } from '@/components/ui/animated-typography';

import { sectionColor } from '../section-theme';
import { PROFILE_SECTIONS, type ProfileSection } from '../sections';
import type { ProfileHeaderLayout } from './layout';

const PROFILE_TAB_INDICATOR_WIDTH = 18;
/** Beside the tabs: a long label fills its tab, and would touch the edge of the screen. */
const SIDE = 8;

type ProfileTabBarProps = {
  activeSection: ProfileSection;
  onSectionChange: (section: ProfileSection) => void;
  /** The place between the pages, which the colours and the mark follow. */
  pageProgress: SharedValue<number>;
  layout: ProfileHeaderLayout;
};

export function ProfileTabBar({
  activeSection,
  onSectionChange,
  pageProgress,
  layout: { tabBarHeight, tabWidth, viewportWidth },
}: ProfileTabBarProps) {
  const { _ } = useLingui();
  const reduceMotion = useReducedMotion();
  const labels: Record<ProfileSection, string> = {
    products: _('h9S5XX' /* Products */, { form: 'many' }),
    drafts: _('8svAMj' /* Drafts */),
    works: _('66GYFu' /* Works */, { form: 'many' }),
    materials: _('zF2vFU' /* Images */),
  };

  // With large text the row is wider than the window.
  const scroller = useRef<ScrollView>(null);
  const activeIndex = PROFILE_SECTIONS.indexOf(activeSection);
  const furthest = Math.max(0, PROFILE_SECTIONS.length * tabWidth + 2 * SIDE - viewportWidth);
  const centred = SIDE + activeIndex * tabWidth - (viewportWidth - tabWidth) / 2;
  const x = Math.min(Math.max(centred, 0), furthest);
  useEffect(() => scroller.current?.scrollTo({ x, animated: !reduceMotion }), [reduceMotion, x]);

  const surface = useAnimatedStyle(() => ({
    backgroundColor: sectionColor('surface', pageProgress.get()),
  }));
  return (
    <Animated.View style={[styles.bar, { height: tabBarHeight }, surface]}>
      <ScrollView
        ref={scroller}
        bounces={false}
        contentContainerStyle={styles.content}
        horizontal
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
      >
        <View
          role="tablist"
          style={[styles.row, { width: PROFILE_SECTIONS.length * tabWidth, height: tabBarHeight }]}
          testID="profile-section-tabs"
        >
          {PROFILE_SECTIONS.map((section, index) => (
            <Pressable
              accessibilityLabel={labels[section]}
              aria-selected={section === activeSection}
              className="items-center justify-center"
              key={section}
              onPress={() => onSectionChange(section)}
              role="tab"
              style={{ width: tabWidth }}
            >
              <ProfileTabLabel index={index} label={labels[section]} pageProgress={pageProgress} />
            </Pressable>
          ))}
          <Indicator pageProgress={pageProgress} tabWidth={tabWidth} />
        </View>
      </ScrollView>
    </Animated.View>
  );
}

type ProfileTabLabelProps = { index: number; label: string; pageProgress: SharedValue<number> };

function ProfileTabLabel({ index, label, pageProgress }: ProfileTabLabelProps) {
  const reduceMotion = useReducedMotion();
  const style = useAnimatedStyle(() => {
    const progress = pageProgress.get();
    const emphasis = 1 - Math.min(Math.abs(progress - index), 1);
    const colors = [sectionColor('textSecondary', progress), sectionColor('textPrimary', progress)];
    return {
      color: interpolateColor(emphasis, [0, 1], colors),
      opacity: 0.82 + 0.18 * emphasis,
      transform: [{ scale: reduceMotion ? 1 : 0.985 + 0.015 * emphasis }],
    };
  });
  return (
    <AnimatedTypography aria-hidden numberOfLines={1} style={style} type="body-sm" weight="medium">
      {label}
    </AnimatedTypography>
  );
}

type IndicatorProps = { pageProgress: SharedValue<number>; tabWidth: number };

function Indicator({ pageProgress, tabWidth }: IndicatorProps) {
  const reduceMotion = useReducedMotion();
  const style = useAnimatedStyle(() => {
    const last = PROFILE_SECTIONS.length - 1;
    const progress = Math.min(Math.max(pageProgress.get(), 0), last);
    const wayFromTab = Math.abs(progress - Math.round(progress));
    return {
      backgroundColor: sectionColor('textPrimary', progress),
      transform: [
        { translateX: progress * tabWidth + (tabWidth - PROFILE_TAB_INDICATOR_WIDTH) / 2 },
        { scaleX: reduceMotion ? 1 : 1 + 0.33 * (wayFromTab / 0.5) },
      ],
    };
  });
  return (
    <Animated.View
      pointerEvents="none"
      style={[styles.indicator, style]}
      testID="profile-section-indicator"
    />
  );
}

const styles = StyleSheet.create({
  bar: { overflow: 'hidden', borderTopLeftRadius: 10, borderTopRightRadius: 10 },
  content: { paddingHorizontal: SIDE },
  row: { flexDirection: 'row' },
  indicator: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    width: PROFILE_TAB_INDICATOR_WIDTH,
    height: 2,
    borderRadius: 2,
  },
});
