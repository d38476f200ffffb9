/*
 * Lets the user pick a number by turning a snapping column. The parent owns the selected value: a
 * turn reports a new one through `onSelect`, and a value set from outside moves the column. Two
 * refs tell these directions apart, so that the column neither answers its own report with a jump
 * nor reports a jump as a choice.
 */
import { useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { Typography } from '@/components/ui/typography';

/**
 * Also the inset at both ends, which lets the first and last number reach the middle row.
 */
const ROW_HEIGHT = 48;

type WheelColumnProps = {
  data: number[];
  selected: number;
  onSelect: (value: number) => void;
  /** Names what the wheels change at present. */
  contextKey: string;
  format?: (value: number) => string;
  testID?: string;
};

/** Numbers that turn behind a window of three rows; the one in the middle is chosen. */
export function WheelColumn({
  data,
  selected,
  onSelect,
  contextKey,
  format = String,
  testID,
}: WheelColumnProps) {
  const scroller = useRef<SnappingScrollerHandle>(null);
  /** Only the user's own movements choose something, not the way to a value that was set. */
  const isTurning = useRef(false);
  // What the user's turn reported last, until the effect below has compared it with the new
  // selection.
  const lastReport = useRef<{ contextKey: string; value: number }>(null);
  const index = data.indexOf(selected);

  // A selection that merely echoes the last report needs no scrolling, which would jerk the column
  // under the finger. Anything else, such as the same value in another context, jumps there before
  // painting and ends the turn.
  useLayoutEffect(() => {
    const report = lastReport.current;
    lastReport.current = null;
    if (report?.contextKey === contextKey && report.value === selected) return;
    isTurning.current = false;
    // A value that isn't in `data` has index -1 and leaves the column where it is.
    if (index >= 0) scroller.current?.scrollToIndex(index, { animated: false });
  }, [contextKey, data.length, index, selected]);

  // Runs during the turn and again at rest. Positions past the ends are clamped: with 12 numbers,
  // 12 becomes 11. Empty data yields undefined and reports nothing.
  const choose = (at: number) => {
    const value = data[Math.min(Math.max(at, 0), data.length - 1)];
    if (!isTurning.current || value === undefined || value === selected) return;
    lastReport.current = { contextKey, value };
    onSelect(value);
  };

  return (
    <View className="flex-1" style={{ height: 3 * ROW_HEIGHT }}>
      <SnappingScroller
        ref={scroller}
        edgeInset={ROW_HEIGHT}
        initialIndex={Math.max(index, 0)}
        itemSize={ROW_HEIGHT}
        onDragStart={() => {
          isTurning.current = true;
          lastReport.current = null;
        }}
        onIndexChange={choose}
        onRest={choose}
        paging={false}
        style={{ height: 3 * ROW_HEIGHT }}
        testID={testID}
        vertical
      >
        {data.map((value) => (
          <View key={value} className="flex-1 items-center justify-center">
            <Typography
              className={cn(
                'text-lg tabular-nums',
                value === selected ? 'text-foreground' : 'text-tertiary-foreground',
              )}
              weight={value === selected ? 'bold' : 'normal'}
            >
              {format(value)}
            </Typography>
          </View>
        ))}
      </SnappingScroller>
      <View
        className="absolute inset-x-0 border-y border-border"
        pointerEvents="none"
        style={{ top: ROW_HEIGHT, height: ROW_HEIGHT }}
      />
    </View>
  );
}
