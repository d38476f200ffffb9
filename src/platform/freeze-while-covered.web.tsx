import { useIsFocused } from 'expo-router';
import { Activity, useLayoutEffect, useRef, useState } from 'react';

type Sight = { isFocused: boolean; isVisible: boolean };

const isSame = (one: Sight, other: Sight) =>
  one.isFocused === other.isFocused && one.isVisible === other.isVisible;

/**
 * The browser's navigator takes covered screens out of the layout and lets them run on. Lists then
 * measure a height of 0, and all their items fit into it.
 */
export const FreezeWhileCovered: typeof import('./freeze-while-covered').FreezeWhileCovered = ({
  children,
}) => {
  const isFocused = useIsFocused();
  const marker = useRef<HTMLSpanElement>(null);
  const [seen, setSeen] = useState<Sight>({ isFocused, isVisible: isFocused });
  // A screen loses its focus and its size at once. So this goes by the focus until it has looked,
  // which matters only below a transparent screen.
  const isVisible = seen.isFocused === isFocused ? seen.isVisible : isFocused;

  useLayoutEffect(() => {
    const container = marker.current?.parentElement;
    if (!container) return;
    const look = () => {
      const now = { isFocused, isVisible: container.checkVisibility() };
      setSeen((last) => (isSame(last, now) ? last : now));
    };
    look();
    const observer = new ResizeObserver(look);
    observer.observe(container);
    return () => observer.disconnect();
  }, [isFocused]);

  return (
    <>
      <span ref={marker} hidden />
      <Activity mode={isVisible ? 'visible' : 'hidden'}>{children}</Activity>
    </>
  );
};
