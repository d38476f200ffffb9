import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import type { SearchSort } from '../schema';

const SLIDE_MS = { in: 220, out: 180 };
const FADE_MS = { in: 140, out: 120 };

type SortDropdownProps = {
  visible: boolean;
  value: SearchSort;
  onSelect: (sort: SearchSort) => void;
  onClose: () => void;
};

/** Comes out from under the row above and dims what lies below. */
export function SortDropdown({ visible, value, onSelect, onClose }: SortDropdownProps) {
  const { _ } = useLingui();
  const [isDrawn, setDrawn] = useState(visible);
  if (visible && !isDrawn) setDrawn(true);
  useScreenBackButton(onClose, visible);
  const panelHeight = useSharedValue(0);
  const slide = useSharedValue(0);
  const fade = useSharedValue(0);

  useEffect(() => {
    const way = visible ? 'in' : 'out';
    const end = visible ? 1 : 0;
    fade.set(withTiming(end, { duration: FADE_MS[way] }));
    slide.set(
      withTiming(end, { duration: SLIDE_MS[way] }, (isFinished) => {
        if (isFinished && !visible) scheduleOnRN(setDrawn, false);
      }),
    );
  }, [visible, fade, slide]);

  const scrimStyle = useAnimatedStyle(() => ({ opacity: fade.get() }));
  const panelStyle = useAnimatedStyle(() => ({
    // Until it is measured, it would stand at its place for a moment.
    opacity: panelHeight.get() > 0 ? 1 : 0,
    transform: [{ translateY: (slide.get() - 1) * panelHeight.get() }],
  }));

  if (!isDrawn) return null;
  const options = [
    ['relevance', _('C8i8JC' /* Relevance */)],
    ['price_asc', _('BhTBQt' /* Price: Low to High */)],
    ['price_desc', _('BbXsIl' /* Price: High to Low */)],
  ] as const;
  return (
    <View
      collapsable={false}
      pointerEvents={visible ? 'auto' : 'none'}
      style={StyleSheet.absoluteFill}
    >
      <Animated.View className="absolute inset-0 bg-overlay-scrim" style={scrimStyle}>
        <Pressable
          aria-hidden
          className="flex-1"
          importantForAccessibility="no"
          onPress={onClose}
          testID="search-sort-scrim"
        />
      </Animated.View>
      <Animated.View
        className="bg-card px-page-gutter"
        onLayout={({ nativeEvent }) => panelHeight.set(nativeEvent.layout.height)}
        role="radiogroup"
        style={panelStyle}
      >
        {options.map(([sort, label]) => {
          const isChosen = sort === value;
          const colour = isChosen ? 'text-content-brand' : 'text-foreground';
          return (
            <Pressable
              aria-checked={isChosen}
              className="min-h-12 flex-row items-center justify-between active:opacity-pressed"
              key={sort}
              onPress={() => onSelect(sort)}
              role="radio"
            >
              <Typography
                className={cn('text-sm', colour)}
                weight={isChosen ? 'semibold' : 'normal'}
              >
                {label}
              </Typography>
              {isChosen && <Icon as={CheckIcon} className={cn('size-4', colour)} />}
            </Pressable>
          );
        })}
      </Animated.View>
    </View>
  );
}
