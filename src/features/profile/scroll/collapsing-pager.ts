import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { type SharedValue, useAnimatedReaction, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { usePagerController } from '@/components/ui/pager-controller';

import type { CollapsiblePageScroll } from './collapsible-page-scroll';
import { resolveCollapsiblePageOffset, revealedPage } from './page-offsets';

type CollapsingPagerInput = {
  pages: readonly CollapsiblePageScroll[];
  headerOffset: SharedValue<number>;
  activePageIndex: SharedValue<number>;
  initialIndex: number;
  collapseDistance: number;
  /** Of a page. */
  width: number;
};

/** Pages side by side under one header. Each is in line with the header before it can be seen. */
export function useCollapsingPager({
  pages,
  headerOffset,
  activePageIndex,
  initialIndex,
  collapseDistance,
  width,
}: CollapsingPagerInput) {
  const isFocused = useIsFocused();
  const { pageViewProps, ...pager } = usePagerController(pages.length, initialIndex);
  const { intentIndex, pageProgress } = pager;

  // The neighbours of a page are mounted before a swipe shows them, and no page is unmounted again.
  const [near, setNear] = useState<number[]>([]);
  const approach = (index: number) => {
    const around = [index - 1, index, index + 1];
    if (around.every((page) => near.includes(page))) return;
    setNear((known) => [...new Set([...known, ...around])]);
  };
  approach(intentIndex);

  const align = (index: number): number => {
    const page = pages[index];
    if (!page) return 0;
    const y = resolveCollapsiblePageOffset(headerOffset.get(), page.offset.get(), collapseDistance);
    page.scrollToOffset(y);
    return y;
  };
  const activate = useEffectEvent((index: number) => {
    const last = activePageIndex.get();
    if (index === last) return;
    activePageIndex.set(index);
    // The pages in between can be seen while the pager moves past them.
    const step = Math.sign(index - last);
    for (let page = last + step; page !== index; page += step) align(page);
    // The new page reports its place only when it scrolls, which it need not do here.
    headerOffset.set(align(index));
  });
  useLayoutEffect(() => activate(intentIndex), [intentIndex]);

  // A folding phone that is opened during a swipe may come to rest on another page, or between two.
  const [rests, setRests] = useState(0);
  const returnToPage = useEffectEvent(() => {
    if (Math.abs(pageProgress.get() - intentIndex) > 0.01) pager.selectPage(intentIndex);
  });
  useEffect(() => returnToPage(), [rests, width]);

  const isDragged = useSharedValue(false);
  const prepare = (index: number) => {
    approach(index);
    align(index);
  };
  useAnimatedReaction(
    () =>
      isDragged.get() ? revealedPage(pageProgress.get(), activePageIndex.get(), pages.length) : -1,
    (page, last) => {
      if (page !== -1 && page !== last) scheduleOnRN(prepare, page);
    },
  );
  const onPageScrollStateChanged: typeof pageViewProps.onPageScrollStateChanged = (event) => {
    pageViewProps.onPageScrollStateChanged(event);
    const state = event.nativeEvent.pageScrollState;
    isDragged.set(isFocused && state === 'dragging');
    if (isFocused && state === 'idle') setRests((count) => count + 1);
  };

  return {
    ...pager,
    isNear: (index: number) => near.includes(index),
    pageViewProps: { ...pageViewProps, onPageScrollStateChanged },
  };
}
