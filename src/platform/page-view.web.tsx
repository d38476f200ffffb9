/*
 * Lays pages side by side in a horizontal scroll view that snaps to them, and speaks to its
 * handlers in the events of the native pager. A page's place is its number times the width of the
 * view, and both directions use this: the handle scrolls to such an offset, and a rest turns the
 * offset back into a number. Dragging, settling and rest come from the scroll phases. A ref holds
 * the page last settled on, so that a rest on the same page selects nothing anew.
 */
import {
  Children,
  type ReactElement,
  type Ref,
  cloneElement,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';
import type { PagerViewProps } from 'react-native-pager-view';
import Animated from 'react-native-reanimated';

import type { PageViewHandle } from './page-view';
import { snapping, useScrollPhases } from './scroll-phases';

type PageScrollState = 'idle' | 'dragging' | 'settling';

const nodeOf = (view: ScrollView | null) =>
  view?.getScrollableNode() as HTMLElement | null | undefined;
const widthOf = (view: ScrollView | null) => nodeOf(view)?.clientWidth ?? 0;

const goTo = (view: ScrollView | null, page: number, animated: boolean) =>
  view?.scrollTo({ x: page * widthOf(view), animated });

/**
 * A view that has only just set off still tells its old place. Sent back there, it would stop where
 * it is by then, between two pages, and never tell its end.
 */
function leavePlace(view: ScrollView | null, page: number): void {
  const node = nodeOf(view);
  // Only a view that stands exactly on the page asked for needs the push.
  if (!node || node.scrollLeft !== page * node.clientWidth) return;
  const { scrollSnapType } = node.style;
  // While snapping is on, the browser may pull so small a step straight back, so it is off for the
  // step and then gets its former inline value again.
  node.style.scrollSnapType = 'none';
  // One pixel is enough, towards a side that has room: page 0 cannot go further left. Page 2 at a
  // width of 400 goes from 800 to 799.
  node.scrollLeft += page > 0 ? -1 : 1;
  node.style.scrollSnapType = scrollSnapType;
}

const event = <Data,>(nativeEvent: Data) => ({ nativeEvent }) as never;

/** The pages stand in a scroll view, because the native view has no counterpart in a browser. */
function ScrolledPages({
  ref,
  children,
  initialPage = 0,
  scrollEnabled,
  onPageScroll,
  onPageSelected,
  onPageScrollStateChanged,
  ...rest
}: PagerViewProps & { ref?: Ref<PageViewHandle> }) {
  const scrollView = useRef<ScrollView>(null);
  const selected = useRef(initialPage);
  const report = (pageScrollState: PageScrollState) =>
    onPageScrollStateChanged?.(event({ pageScrollState }));
  // The handle stays the same, whatever handlers come later.
  const latestReport = useRef(report);
  // Without a list of dependencies this runs after each render, so the handle, made once, still
  // calls the newest handler.
  useLayoutEffect(() => {
    latestReport.current = report;
  });

  useImperativeHandle(
    ref,
    () => ({
      setPage: (page) => {
        // No finger starts this movement, so settling is told here rather than by a drag's end.
        latestReport.current('settling');
        leavePlace(scrollView.current, page);
        goTo(scrollView.current, page, true);
      },
      setPageWithoutAnimation: (page) => goTo(scrollView.current, page, false),
    }),
    [],
  );
  // Jumps to the first page before the browser paints. It runs on mounting only, so a later change
  // of `initialPage` moves nothing.
  useLayoutEffect(() => goTo(scrollView.current, selected.current, false), []);

  useScrollPhases(scrollView, {
    onDragStart: () => report('dragging'),
    onDragEnd: () => report('settling'),
    onRest: ({ x }) => {
      // A resting offset can miss its page by a fraction: 799.5 at a width of 400 gives 1.999,
      // which is page 2.
      const position = Math.round(x / widthOf(scrollView.current));
      if (position !== selected.current) {
        selected.current = position;
        onPageSelected?.(event({ position }));
      }
      report('idle');
    },
  });

  return (
    <ScrollView
      {...(rest as ScrollViewProps)}
      ref={scrollView}
      horizontal
      scrollEnabled={scrollEnabled ?? undefined}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={1}
      onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
        // Without a width yet, the division below would give no usable number.
        if (layoutMeasurement.width === 0) return;
        const pages = contentOffset.x / layoutMeasurement.width;
        // An offset of 500 at a width of 400 is 1.25 pages: position 1, offset 0.25.
        const position = Math.floor(pages);
        onPageScroll?.(event({ position, offset: pages - position }));
      }}
      style={[styles.view, rest.style, snapping.view('x')]}
      contentContainerStyle={styles.row}
    >
      {Children.map(children as ReactElement<{ style?: unknown }>[], (page) => (
        <View style={[styles.page, snapping.item(true)]}>
          {cloneElement(page, { style: [page.props.style, StyleSheet.absoluteFill] })}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  view: { flexGrow: 0, flexShrink: 0 },
  row: { width: '100%', height: '100%' },
  page: { width: '100%', height: '100%' },
});

export const PageView = Animated.createAnimatedComponent(
  ScrolledPages,
) as unknown as typeof import('./page-view').PageView;
