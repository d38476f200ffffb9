import { type Ref, useMemo } from 'react';
import { Platform, ScrollView, type ScrollViewProps, StyleSheet } from 'react-native';
import { Gesture, GestureDetector, type NativeGesture } from 'react-native-gesture-handler';

type SideScrollerProps = ScrollViewProps & {
  ref?: Ref<ScrollView>;
  /** The swipe between the pages around; a drag that begins here never turns a page. */
  pagerNativeGesture: NativeGesture;
};

/** A row that scrolls sideways inside pages that do so as well. */
export function SideScroller({ pagerNativeGesture, style, ...props }: SideScrollerProps) {
  const scroll = useMemo(
    () => Gesture.Native().blocksExternalGesture(pagerNativeGesture),
    [pagerNativeGesture],
  );
  return (
    <GestureDetector gesture={scroll}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={[styles.row, style]}
        {...props}
      />
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // In the browser, a row that has reached its end hands the movement on to what is around it.
  row: Platform.select({ web: { overscrollBehaviorX: 'contain' } as object, default: {} }),
});
