import { type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useCSSVariable } from 'uniwind';

import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { Typography } from '@/components/ui/typography';

/** From one tick to the next. */
const TICK_WIDTH = 8;

type RulerPickerProps = {
  value: number;
  /** Hears of a value once the ruler rests on it. */
  onChange: (value: number) => void;
  min: number;
  max: number;
  step: number;
  unit: string;
  screenWidth: number;
  /** A new number brings the ruler back to `value`, even if that has not changed. */
  syncKey: number;
  accessibilityLabel: string;
};

/** A number, chosen by moving a ruler under a fixed mark. */
export function RulerPicker({
  value,
  onChange,
  min,
  max,
  step,
  unit,
  screenWidth,
  syncKey,
  accessibilityLabel,
}: RulerPickerProps) {
  const scroller = useRef<SnappingScrollerHandle>(null);
  /** The value under the mark while the shopper moves the ruler. */
  const [passing, setPassing] = useState<{ syncKey: number; value: number } | null>(null);
  const isMoved = useRef(false);
  const colors = useTickColors();
  const width = screenWidth - 32;
  const last = Math.round((max - min) / step);
  const valueAt = (index: number) => min + Math.min(Math.max(index, 0), last) * step;
  const target = Math.round((value - min) / step);

  useEffect(() => {
    isMoved.current = false;
    scroller.current?.scrollToIndex(target);
  }, [target, syncKey]);

  const settle = (next: number) => {
    setPassing(null);
    onChange(next);
  };
  const shown = passing?.syncKey === syncKey ? passing.value : value;
  return (
    <View
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      accessibilityLabel={accessibilityLabel}
      accessible
      aria-valuemax={max}
      aria-valuemin={min}
      aria-valuenow={shown}
      aria-valuetext={`${shown} ${unit}`}
      onAccessibilityAction={({ nativeEvent }) => {
        const steps = nativeEvent.actionName === 'increment' ? 1 : -1;
        settle(valueAt(target + steps));
      }}
      role="slider"
      style={{ width }}
    >
      <Typography align="center" className="pb-2 text-lg text-content-brand" weight="semibold">
        {shown} {unit}
      </Typography>
      <SnappingScroller
        ref={scroller}
        // Each line stands in the middle of its column, and so the first and the last reach the mark.
        edgeInset={(width - TICK_WIDTH) / 2}
        initialIndex={target}
        itemSize={TICK_WIDTH}
        onDragStart={() => {
          isMoved.current = true;
        }}
        onIndexChange={(index) => {
          if (isMoved.current) setPassing({ syncKey, value: valueAt(index) });
        }}
        onRest={(index) => {
          if (isMoved.current) settle(valueAt(index));
        }}
        paging={false}
        style={{ width, height: 52 }}
      >
        {drawTicks(min, step, last, colors)}
      </SnappingScroller>
      <View
        className="absolute bottom-5 h-8 w-0.5 self-center rounded-[1px] bg-primary"
        pointerEvents="none"
      />
    </View>
  );
}

const LINES_HEIGHT = 32;
const LINE_HEIGHT = { major: 24, mid: 16, minor: 10 } as const;

/** Hundreds of lines: one bare view for each keeps the sheet quick to open. */
function drawTicks(min: number, step: number, last: number, colors: TickColors): ReactNode[] {
  return Array.from({ length: last + 1 }, (_tick, index) => {
    const kind = index % 10 === 0 ? 'major' : index % 5 === 0 ? 'mid' : 'minor';
    const height = LINE_HEIGHT[kind];
    const line = {
      alignSelf: 'center',
      backgroundColor: kind === 'major' ? colors.major : colors.others,
      height,
      marginTop: LINES_HEIGHT - height,
      width: 1,
    } as const;
    if (kind !== 'major') return <View key={index} style={line} />;
    return (
      <View className="items-center" key={index}>
        <View style={line} />
        <Typography
          align="center"
          allowFontScaling={false}
          className="w-6 pt-px text-[9px] leading-4 text-muted-foreground"
        >
          {min + index * step}
        </Typography>
      </View>
    );
  });
}

type TickColors = { major?: string; others?: string };

function useTickColors(): TickColors {
  const [major, others] = useCSSVariable(['--color-muted-foreground', '--color-border']);
  return { major: String(major), others: String(others) };
}
