/*
 * Shows the choices for filtering orders in a panel with a dark scrim behind it. The filter comes
 * from the parent, and each edit goes back up as a complete new filter, so a choice shows only
 * once the parent passes it down again. Kept here are just the state of the animation and that of
 * the date picker. A time preset and explicit dates exclude each other: choosing one clears the
 * other. The panel stays mounted after `visible` turns false until its closing animation has had
 * its time.
 */
import { useLingui } from '@lingui/react';
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { Button } from '@/components/ui/button';
import { FilterChip } from '@/components/ui/filter-chip';
import { Typography } from '@/components/ui/typography';
import { useCatalog } from '@/features/product/catalog-metadata';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import { DatePickerModal, type RangeField } from './date-picker-modal';
import { DateField, DateRange } from './date-range';
import { type OrderListFilter, TIME_PRESETS } from './filter';

type OrderFilterPanelProps = {
  visible: boolean;
  filter: OrderListFilter;
  onFilterChange: (filter: OrderListFilter) => void;
  onReset: () => void;
  onConfirm: () => void;
  onClose: () => void;
};

const OPEN_MS = 200;
/**
 * Also the delay before the panel is unmounted, so the fade and the removal stay in step.
 */
const CLOSE_MS = 150;
const RISE = 20;

/** Slides down over the lists. It shows the filter that it is given, and keeps none itself. */
export function OrderFilterPanel({ visible, onClose, ...content }: OrderFilterPanelProps) {
  const { _ } = useLingui();
  // Outlives `visible` by the closing animation; without it the panel would vanish at once.
  const [isDrawn, setDrawn] = useState(visible);
  // Set while rendering, so React renders again at once and no frame passes without the panel. The
  // check on `isDrawn` keeps this from looping.
  if (visible && !isDrawn) setDrawn(true);
  // Starts closed even if the panel is visible from the first render, so that the opening is
  // animated then too.
  const openness = useSharedValue(0);
  useScreenBackButton(onClose, visible);

  // Opening again within the 150 ms runs the cleanup, which stops the timer of the earlier closing
  // before it can mark an open panel as gone.
  useEffect(() => {
    openness.set(withTiming(visible ? 1 : 0, { duration: visible ? OPEN_MS : CLOSE_MS }));
    if (visible) return;
    const timer = setTimeout(() => setDrawn(false), CLOSE_MS);
    return () => clearTimeout(timer);
  }, [openness, visible]);

  const scrim = useAnimatedStyle(() => ({ opacity: 0.4 * openness.get() }));
  // Half open, the panel has an opacity of 0.5 and sits 10 above its place: -20 * (1 - 0.5).
  const panel = useAnimatedStyle(() => ({
    opacity: openness.get(),
    transform: [{ translateY: -RISE * (1 - openness.get()) }],
  }));
  // Has to stay below the hooks, which must run on every render. Returning null also unmounts the
  // choices, so the picker starts closed at the next opening.
  if (!isDrawn) return null;
  return (
    <View
      collapsable={false}
      pointerEvents={visible ? 'auto' : 'none'}
      style={StyleSheet.absoluteFill}
    >
      <Animated.View className="bg-black" style={[StyleSheet.absoluteFill, scrim]}>
        <Pressable
          accessibilityLabel={_('GS2Ofk' /* Close */)}
          onPress={onClose}
          role="button"
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <Animated.View
        className="max-h-full bg-surface-grouped"
        style={panel}
        testID="order-filter-panel"
      >
        <FilterChoices {...content} />
      </Animated.View>
    </View>
  );
}

function FilterChoices({
  filter,
  onFilterChange,
  onReset,
  onConfirm,
}: Omit<OrderFilterPanelProps, 'visible' | 'onClose'>) {
  const { _ } = useLingui();
  const { categories } = useCatalog();
  const [picker, setPicker] = useState<{ isOpen: boolean; field: RangeField }>({
    isOpen: false,
    field: 'start',
  });
  const openPicker = (field: RangeField) => () => setPicker({ isOpen: true, field });
  // Keeps the field, so the picker doesn't switch to another one while it closes.
  const closePicker = () => setPicker((before) => ({ ...before, isOpen: false }));
  // One date is enough to clear the preset. With both null, as after a reset in the picker, a
  // chosen preset stays as it is. The picker closes either way.
  const setDates = (startDate: string | null, endDate: string | null) => {
    const hasDates = startDate !== null || endDate !== null;
    onFilterChange({ ...filter, time: hasDates ? null : filter.time, startDate, endDate });
    closePicker();
  };
  // Pressing the chosen chip again clears the choice, so at most one per section is selected.
  const toggle = (value: string, current: string | null) => (value === current ? null : value);

  // The two buttons stand outside the scroller, which may shrink, so they remain in reach when the
  // chips are taller than the screen. A press on a preset clears both dates, the counterpart of
  // `setDates`.
  return (
    <>
      <ScrollView className="shrink grow-0" contentContainerClassName="gap-3 px-page-gutter pt-2">
        <Section title={_('cb9afd' /* Order date */)}>
          {TIME_PRESETS.map(({ key, label, values }) => (
            <FilterChip
              key={key}
              label={_(label, values)}
              onPress={() =>
                onFilterChange({
                  ...filter,
                  time: toggle(key, filter.time),
                  startDate: null,
                  endDate: null,
                })
              }
              selected={key === filter.time}
            />
          ))}
        </Section>
        <DateRange>
          <DateField active={filter.startDate !== null} onPress={openPicker('start')} which="start">
            {filter.startDate}
          </DateField>
          <DateField active={filter.endDate !== null} onPress={openPicker('end')} which="end">
            {filter.endDate}
          </DateField>
        </DateRange>
        <Section title={_('bVqHoL' /* Category */)}>
          {categories.map(({ key, label }) => (
            <FilterChip
              key={key}
              label={label}
              onPress={() => onFilterChange({ ...filter, category: toggle(key, filter.category) })}
              selected={key === filter.category}
            />
          ))}
        </Section>
      </ScrollView>
      <View className="flex-row gap-3 px-page-gutter py-4">
        <Button className="flex-1 rounded-full" onPress={onReset} variant="outline">
          {_('3mjHNG' /* Reset */)}
        </Button>
        <Button className="flex-1 rounded-full" onPress={onConfirm}>
          {_('6Ql6i3' /* Confirm */)}
        </Button>
      </View>
      <DatePickerModal
        endDate={filter.endDate}
        initialField={picker.field}
        onClose={closePicker}
        onConfirm={setDates}
        onReset={() => setDates(null, null)}
        startDate={filter.startDate}
        visible={picker.isOpen}
      />
    </>
  );
}

/**
 * The heading role lets screen readers move from one group of chips to the next.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View className="gap-2">
      <Typography className="text-sm" role="heading" weight="semibold">
        {title}
      </Typography>
      <View className="flex-row flex-wrap gap-x-2 gap-y-3">{children}</View>
    </View>
  );
}
