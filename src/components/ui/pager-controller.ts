import { useIsFocused } from 'expo-router';
import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type {
  PageScrollStateChangedNativeEvent,
  PagerViewOnPageScrollEvent,
  PagerViewOnPageSelectedEvent,
} from 'react-native-pager-view';
import { useEvent, useHandler, useReducedMotion, useSharedValue } from 'react-native-reanimated';

import type { PageViewHandle } from '@/platform/page-view';

import { type PagerEvent, movePager, restingOn } from './parts/pager-motion';

type PageScroll = { position: number; offset: number };

/** Makes a worklet the `onPageScroll` of a page view: it runs in each frame of a movement. */
function usePageScrollHandler(onPageScroll: (scroll: PageScroll) => void) {
  const { doDependenciesDiffer } = useHandler({ onPageScroll });
  const handler = useEvent(onPageScroll, ['onPageScroll'], doDependenciesDiffer);
  return handler as unknown as (event: PagerViewOnPageScrollEvent) => void;
}

/**
 * Keeps a page view and what marks its current page in step. Spread `pageViewProps` onto the view;
 * a screen with handlers of its own calls these first. The intended page outlives the view: mounted
 * anew, or uncovered again, it shows that page at once.
 */
export function usePagerController(pageCount: number, initialIndex = 0) {
  const reduceMotion = useReducedMotion();
  const isFocused = useIsFocused();
  const view = useRef<PageViewHandle>(null);
  const motion = useRef(restingOn(initialIndex));
  const [intentIndex, setIntentIndex] = useState(initialIndex);
  const [settledIndex, setSettledIndex] = useState(initialIndex);
  /** The position in pages. It follows the scrolling alone: a page is named before it is reached. */
  const pageProgress = useSharedValue(initialIndex);
  const isCovered = useSharedValue(!isFocused);

  const handle = (event: PagerEvent) => {
    motion.current = movePager(motion.current, event);
    setIntentIndex(motion.current.intentIndex);
    setSettledIndex(motion.current.settledIndex);
  };

  const place = (index: number) => {
    view.current?.setPageWithoutAnimation(index);
    pageProgress.set(index);
    handle({ type: 'placed', index });
  };

  // What a covered view reports is not the user's doing: it may even have lost its width.
  const placeAgain = useEffectEvent(() => place(motion.current.intentIndex));
  useLayoutEffect(() => {
    isCovered.set(!isFocused);
    if (isFocused) placeAgain();
  }, [isCovered, isFocused]);

  const selectPage = (index: number) => {
    if (index < 0 || index >= pageCount) return;
    if (reduceMotion) return place(index);
    handle({ type: 'asked', index });
    view.current?.setPage(index);
  };

  const attach = (pageView: PageViewHandle | null) => {
    view.current = pageView;
    if (!pageView) return;
    pageProgress.set(motion.current.intentIndex);
    handle({ type: 'placed', index: motion.current.intentIndex });
  };

  const onPageScroll = usePageScrollHandler(({ position, offset }) => {
    'worklet';
    if (!isCovered.get()) pageProgress.set(position + offset);
  });
  const onPageSelected = ({ nativeEvent }: PagerViewOnPageSelectedEvent) => {
    if (isFocused) handle({ type: 'selected', index: nativeEvent.position });
  };
  const onPageScrollStateChanged = ({ nativeEvent }: PageScrollStateChangedNativeEvent) => {
    if (isFocused) handle({ type: nativeEvent.pageScrollState });
  };

  return {
    intentIndex,
    settledIndex,
    pageProgress,
    selectPage,
    pageViewProps: {
      ref: attach,
      initialPage: intentIndex,
      onPageScroll,
      onPageSelected,
      onPageScrollStateChanged,
    },
  };
}
