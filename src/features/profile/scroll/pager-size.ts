import { useState } from 'react';
import { type LayoutChangeEvent, useWindowDimensions } from 'react-native';

/** Lengths that differ by less come from rounding, and would render everything again. */
const isOther = (one: number, other: number) => one > 0 && Math.abs(one - other) >= 0.5;

/** The size of a page; until it is laid out, that of the window. */
export function usePagerSize() {
  const window = useWindowDimensions();
  const [measured, setMeasured] = useState<{ width: number; height: number }>();
  const { width, height } = measured ?? window;
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const hasOtherWidth = isOther(layout.width, width);
    const hasOtherHeight = isOther(layout.height, height);
    if (!hasOtherWidth && !hasOtherHeight) return;
    setMeasured({
      width: hasOtherWidth ? layout.width : width,
      height: hasOtherHeight ? layout.height : height,
    });
  };
  return { width, height, measure };
}
