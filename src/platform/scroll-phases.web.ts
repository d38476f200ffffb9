import { useEffect, useRef } from 'react';
import type { ScrollView, ViewStyle } from 'react-native';

type Native = typeof import('./scroll-phases');

/** A scroll that begins this soon after a turn of the wheel comes from it. */
const WHEEL_LASTS_MS = 150;

/** Let go, the content moves on to its next place by then, or stays where it is. */
const STARTS_TO_SNAP_MS = 100;

/**
 * The browser's scroll view sends no such events. Here a drag is a scroll that a touch or the wheel
 * has set off, and the page's own `scrollend` event is the rest.
 */
export const useScrollPhases: Native['useScrollPhases'] = (scrollView, phases) => {
  const latest = useRef(phases);
  useEffect(() => {
    latest.current = phases;
  });
  useEffect(() => {
    const element = (scrollView.current as ScrollView | null)?.getScrollableNode() as HTMLElement;
    let touched = false;
    let dragging = false;
    let wheeledAt = -Infinity;
    // The page tells the end of a scroll only once, also when a finger still lies there.
    let isStill = false;
    let restTimer: ReturnType<typeof setTimeout>;
    const rest = () => {
      if (touched) return;
      dragging = false;
      isStill = false;
      latest.current.onRest({ x: element.scrollLeft, y: element.scrollTop });
    };
    const release = () => {
      touched = false;
      if (dragging) latest.current.onDragEnd();
      clearTimeout(restTimer);
      if (isStill) restTimer = setTimeout(rest, STARTS_TO_SNAP_MS);
    };
    const events = {
      touchstart: ({ target }: Event) => {
        touched = true;
        // A finger that stops a gliding content begins a new drag.
        dragging = false;
        // An item that leaves the page under the finger is the only one to hear of the finger's end.
        for (const end of ['touchend', 'touchcancel']) {
          target?.addEventListener(end, release, { once: true });
        }
      },
      wheel: (event: Event) => (wheeledAt = event.timeStamp),
      scroll: (event: Event) => {
        isStill = false;
        clearTimeout(restTimer);
        if (dragging || !(touched || event.timeStamp - wheeledAt < WHEEL_LASTS_MS)) return;
        dragging = true;
        latest.current.onDragStart();
        if (!touched) latest.current.onDragEnd();
      },
      scrollend: () => {
        isStill = true;
        rest();
      },
    };
    const entries = Object.entries(events);
    for (const [name, listener] of entries) {
      element.addEventListener(name, listener, { passive: true });
    }
    return () => {
      clearTimeout(restTimer);
      for (const [name, listener] of entries) element.removeEventListener(name, listener);
    };
  }, [scrollView]);
  return {} as ReturnType<Native['useScrollPhases']>;
};

const css = (style: Record<string, unknown>) => style as ViewStyle;

export const snapping: Native['snapping'] = {
  view: (axis, inset = 0) =>
    css({
      scrollSnapType: `${axis} mandatory`,
      [axis === 'x' ? 'scrollPaddingLeft' : 'scrollPaddingTop']: inset,
      // A swipe beyond the first page would leave the site.
      ...(axis === 'x' && { overscrollBehaviorX: 'contain' }),
    }),
  item: (oneAtATime) =>
    css({ scrollSnapAlign: 'start', scrollSnapStop: oneAtATime ? 'always' : 'normal' }),
};
