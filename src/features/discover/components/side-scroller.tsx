import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';
import { Gesture, GestureDetector, type NativeGesture } from 'react-native-gesture-handler';

import { cn } from '@/components/ui/class-names';
import { useGestureRelation } from '@/components/ui/gesture-relation';

type SideScrollerProps = ScrollViewProps & {
  ref?: Ref<ScrollView>;
  /** The swipe between the pages around; a drag that begins here never turns a page. */
  pagerNativeGesture: NativeGesture;
};

/** A row that scrolls sideways inside pages that do so as well. */
export function SideScroller({ pagerNativeGesture, className, ...props }: SideScrollerProps) {
  const scroll = Gesture.Native().withTestId('side-scroller');
  useGestureRelation(scroll, 'blocksHandlers', [pagerNativeGesture]);
  return (
    <GestureDetector gesture={scroll}>
      <ScrollView
        // In the browser, a row at its end would hand the movement on to what is around it.
        className={cn('overscroll-x-contain', className)}
        horizontal
        showsHorizontalScrollIndicator={false}
        {...props}
      />
    </GestureDetector>
  );
}
