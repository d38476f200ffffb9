import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';

/** How far the list has to be pulled, and where its spinner rests. */
const THRESHOLD = 64;

type PullableListProps = RefreshControlProps & { children?: ReactNode };

/** The browser's scroll view puts itself inside this view. Only a finger can pull it. */
function PullableList({ refreshing, onRefresh, children, style, testID }: PullableListProps) {
  const view = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  const newest = useRef({ refreshing, onRefresh });
  useLayoutEffect(() => {
    newest.current = { refreshing, onRefresh };
  });

  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const list = element.firstElementChild;
    let start: number | null = null;
    let distance = 0;
    const pull = (to: number) => {
      distance = Math.max(0, Math.min(to, THRESHOLD * 1.5));
      setPulled(distance);
    };
    const events: Record<string, (event: TouchEvent) => void> = {
      touchstart: ({ touches }) => {
        start = list?.scrollTop === 0 && !newest.current.refreshing ? touches[0]!.clientY : null;
      },
      touchmove: ({ touches }) => {
        if (start === null) return;
        if (list!.scrollTop > 0) start = null;
        pull(start === null ? 0 : (touches[0]!.clientY - start) / 2);
      },
      touchend: () => {
        if (distance >= THRESHOLD) newest.current.onRefresh?.();
        pull(0);
      },
      touchcancel: () => pull(0),
    };
    const entries = Object.entries(events) as [string, EventListener][];
    for (const [name, listener] of entries) {
      element.addEventListener(name, listener, { passive: true });
    }
    return () => {
      for (const [name, listener] of entries) element.removeEventListener(name, listener);
    };
  }, []);

  const height = refreshing ? THRESHOLD : pulled;
  return (
    <View ref={view} style={style} testID={testID}>
      {children}
      {height > 0 && (
        <View pointerEvents="none" style={[styles.spinner, { height }]}>
          <ActivityIndicator animating={refreshing} hidesWhenStopped={false} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  spinner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
});

export const RefreshControl =
  PullableList as unknown as typeof import('./refresh-control').RefreshControl;
