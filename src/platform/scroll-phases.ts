import type { RefObject } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView, ViewStyle } from 'react-native';

type Offset = NativeScrollEvent['contentOffset'];

export type ScrollPhases = {
  /** The user has begun to move the content. */
  onDragStart: () => void;
  /** The finger has left; the content may glide on. */
  onDragEnd: () => void;
  /** The content has come to rest, after a drag or after an animated scroll. */
  onRest: (offset: Offset) => void;
};

/** Handlers for a scroll view that tell its phases apart. */
export function useScrollPhases(
  _scrollView: RefObject<ScrollView | null>,
  { onDragStart, onDragEnd, onRest }: ScrollPhases,
) {
  return {
    onScrollBeginDrag: onDragStart,
    onScrollEndDrag: onDragEnd,
    onMomentumScrollEnd: (event: NativeSyntheticEvent<NativeScrollEvent>) =>
      onRest(event.nativeEvent.contentOffset),
  };
}

/**
 * Where the content may rest, for platforms on which the scroll view does not see to it. Styles of
 * the view itself, whose first item stands `inset` behind its edge, and of each item.
 */
export const snapping = {
  view: (_axis: 'x' | 'y', _inset = 0): ViewStyle | undefined => undefined,
  item: (_oneAtATime: boolean): ViewStyle | undefined => undefined,
};
