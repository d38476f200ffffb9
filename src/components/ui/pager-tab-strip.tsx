import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useUniwind } from 'uniwind';

import { cn } from './class-names';
import { AnimatedTypography } from './animated-typography';
import {
  placeTabIndicator,
  TAB_INDICATOR_BOTTOM_INSET,
  TAB_INDICATOR_HEIGHT,
  TAB_INDICATOR_WIDTH,
  TAB_TRIGGER_GAP,
  tabCentres,
} from './parts/tab-indicator-motion';
import { Tabs, TabsList, TabsTrigger, useTabsMeasurements } from './tabs';
import { APP_BAR_LAYOUT, MINIMUM_TOUCH_TARGET, MOTION_TOKENS, NATIVE_THEME_COLORS } from './tokens';

const EMPHASIS = {
  title: { type: 'h5', weight: 'bold', minHeight: APP_BAR_LAYOUT.height },
  section: { type: 'body-sm', weight: 'semibold', minHeight: MINIMUM_TOUCH_TARGET },
} as const;

/** The slops of neighbours meet in the middle of the gap. */
const TAB_TRIGGER_HIT_SLOP = {
  left: TAB_TRIGGER_GAP / 2,
  right: TAB_TRIGGER_GAP / 2,
  top: 0,
  bottom: 0,
};

const SLIDE = { duration: MOTION_TOKENS.transition, easing: Easing.out(Easing.cubic) };

type Emphasis = keyof typeof EMPHASIS;

export type PagerTab<Value extends string = string> = {
  value: Value;
  label: string;
  testID?: string;
};

export type PagerTabStripProps<Value extends string> = {
  tabs: readonly PagerTab<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  /** The position of a page view, in pages; without one, the mark slides by itself. */
  pageProgress?: SharedValue<number>;
  emphasis?: Emphasis;
  showIndicator?: boolean;
  testID?: string;
  indicatorTestID?: string;
  className?: string;
  contentClassName?: string;
};

/** Text tabs whose mark and colours follow the finger from page to page. */
export function PagerTabStrip<Value extends string>({
  tabs,
  value,
  onChange,
  pageProgress,
  emphasis = 'title',
  showIndicator = true,
  testID,
  indicatorTestID,
  className,
  contentClassName,
}: PagerTabStripProps<Value>) {
  const activeIndex = Math.max(
    0,
    tabs.findIndex((tab) => tab.value === value),
  );
  const ownProgress = useOwnProgress(activeIndex, pageProgress !== undefined);
  const progress = pageProgress ?? ownProgress;
  return (
    <View className={className} testID={testID}>
      <ScrollView
        contentContainerClassName={cn('items-stretch', contentClassName)}
        horizontal
        showsHorizontalScrollIndicator={false}
        testID={testID && `${testID}-scroll`}
      >
        <Tabs
          className="gap-0"
          onValueChange={(next) => onChange(next as Value)}
          value={value}
          variant="secondary"
        >
          <TabsList
            className="h-auto rounded-none border-b-0 bg-transparent p-0"
            style={styles.list}
            testID={testID && `${testID}-list`}
          >
            {showIndicator && (
              <PagerTabIndicator progress={progress} tabs={tabs} testID={indicatorTestID} />
            )}
            {tabs.map((tab, index) => (
              <TabsTrigger
                key={tab.value}
                accessibilityLabel={tab.label}
                className="rounded-none border-0 bg-transparent p-0 active:opacity-pressed"
                hitSlop={TAB_TRIGGER_HIT_SLOP}
                style={{ minHeight: EMPHASIS[emphasis].minHeight }}
                testID={tab.testID}
                value={tab.value}
              >
                <PagerTabLabel
                  emphasis={emphasis}
                  index={index}
                  label={tab.label}
                  progress={progress}
                />
              </TabsTrigger>
            ))}
          </TabsList>
        </Tabs>
      </ScrollView>
    </View>
  );
}

/** The place of the selected tab, reached in a short slide. The first one is simply there. */
function useOwnProgress(activeIndex: number, isDriven: boolean): SharedValue<number> {
  const reduceMotion = useReducedMotion();
  const progress = useSharedValue(activeIndex);
  const isPlaced = useRef(false);
  useEffect(() => {
    if (isDriven) return;
    const slides = isPlaced.current && !reduceMotion;
    progress.set(slides ? withTiming(activeIndex, SLIDE) : activeIndex);
    isPlaced.current = true;
  }, [activeIndex, isDriven, progress, reduceMotion]);
  return progress;
}

type PagerTabIndicatorProps = {
  tabs: readonly PagerTab[];
  progress: SharedValue<number>;
  testID?: string;
};

function PagerTabIndicator({ tabs, progress, testID }: PagerTabIndicatorProps) {
  const reduceMotion = useReducedMotion();
  const { measurements } = useTabsMeasurements();
  // As a text, it is equal for equal places, and only new ones go to the UI thread.
  const measured = tabCentres(tabs.map(({ value }) => measurements[value]?.width)).join(' ');
  const centres = useSharedValue<number[]>([]);
  useEffect(() => {
    centres.set(measured ? measured.split(' ').map(Number) : []);
  }, [centres, measured]);

  const style = useAnimatedStyle(() => {
    const { opacity, x, stretch } = placeTabIndicator(centres.get(), progress.get(), !reduceMotion);
    return { opacity, transform: [{ translateX: x }, { scaleX: stretch }] };
  });
  return (
    <Animated.View
      className="bg-primary"
      pointerEvents="none"
      style={[styles.indicator, style]}
      testID={testID}
    />
  );
}

type PagerTabLabelProps = {
  index: number;
  label: string;
  emphasis: Emphasis;
  progress: SharedValue<number>;
};

function PagerTabLabel({ index, label, emphasis, progress }: PagerTabLabelProps) {
  const { theme } = useUniwind();
  const { textTertiary, textPrimary } = NATIVE_THEME_COLORS[theme === 'light' ? 'light' : 'dark'];
  const colours = [textTertiary, textPrimary];
  const style = useAnimatedStyle(() => {
    const closeness = 1 - Math.min(Math.abs(progress.get() - index), 1);
    return { color: interpolateColor(closeness, [0, 1], colours, 'RGB', { gamma: 1 }) };
  }, [colours, index, progress]);
  const { type, weight } = EMPHASIS[emphasis];
  return (
    <AnimatedTypography numberOfLines={1} style={style} type={type} weight={weight}>
      {label}
    </AnimatedTypography>
  );
}

const styles = StyleSheet.create({
  list: { gap: TAB_TRIGGER_GAP },
  indicator: {
    position: 'absolute',
    left: 0,
    bottom: TAB_INDICATOR_BOTTOM_INSET,
    width: TAB_INDICATOR_WIDTH,
    height: TAB_INDICATOR_HEIGHT,
    borderRadius: TAB_INDICATOR_HEIGHT / 2,
  },
});
