import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useLayoutEffect, useRef } from 'react';
import type { ScrollView } from 'react-native';
import {
  type SharedValue,
  useAnimatedScrollHandler,
  useSharedValue,
} from 'react-native-reanimated';

/** What a page scrolls in: a list or a plain scroll view. */
type ScrollSurface = Pick<FlashListRef<unknown>, 'scrollToOffset'> | Pick<ScrollView, 'scrollTo'>;

export type CollapsiblePageScroll = ReturnType<typeof useCollapsiblePageScroll>;

/**
 * One of several pages under a header that they share. Each has a place of its own; the active one
 * moves the header, on the UI thread.
 */
export function useCollapsiblePageScroll(
  headerOffset: SharedValue<number>,
  activePageIndex: SharedValue<number>,
  pageIndex: number,
  isFocused = true,
) {
  const offset = useSharedValue(0);
  const surface = useRef<ScrollSurface>(null);
  /** Waits for a surface that can scroll. */
  const pendingOffset = useRef<number | null>(null);

  const scroll = (y: number, animated: boolean): boolean => {
    const view = surface.current;
    if (!view) return false;
    if ('scrollToOffset' in view) void view.scrollToOffset({ offset: y, animated });
    else view.scrollTo({ y, animated });
    return true;
  };
  const applyPendingOffset = () => {
    const y = pendingOffset.current;
    if (y !== null && scroll(y, false)) pendingOffset.current = null;
  };
  useEffect(applyPendingOffset);

  // A screen that is covered may lose its size, and then reports places that nobody went to.
  const isCovered = useSharedValue(!isFocused);
  useLayoutEffect(() => isCovered.set(!isFocused), [isCovered, isFocused]);

  const onScroll = useAnimatedScrollHandler(({ contentOffset }) => {
    if (isCovered.get()) return;
    const y = Math.max(0, contentOffset.y);
    offset.set(y);
    if (activePageIndex.get() === pageIndex) headerOffset.set(y);
  });

  const scrollToOffset = (to: number) => {
    const y = Math.max(0, to);
    offset.set(y);
    pendingOffset.current = y;
    applyPendingOffset();
  };
  return {
    offset,
    onScroll,
    /** The `ref` of the surface. */
    attach: (view: unknown) => {
      surface.current = view as ScrollSurface | null;
    },
    scrollToOffset,
    scrollToTop: () => void scroll(0, true),
    /** For a surface that is new, or has only now the height to scroll: it takes the page's place. */
    onScrollableReady: () => {
      pendingOffset.current = pendingOffset.current ?? offset.get();
      applyPendingOffset();
    },
  };
}
