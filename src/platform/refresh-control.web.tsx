/*
 * Adds pull-to-refresh to a browser's scroll view by listening to its touches. A touch that begins
 * at the top and goes down moves a spinner along; letting go far enough down calls the refresh
 * handler. The listeners are attached once, so they keep the distance in a variable of their own
 * and copy it into state for drawing. While the list refreshes, the spinner stays at the trigger
 * distance.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';

type PullProps = RefreshControlProps & { children?: ReactNode };

/** Pulled this far, the list refreshes; the spinner then turns there. */
const PULL = 64;

/** The scroll view of a browser puts itself inside. A finger pulls; a mouse has no way to. */
function PullToRefresh({
  refreshing,
  onRefresh,
  enabled = true,
  progressViewOffset = 0,
  colors,
  style,
  testID,
  children,
}: PullProps) {
  const frame = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  // Reads the newest props at the moment of release, though the listeners date from the first
  // render.
  const release = useEffectEvent((distance: number) => {
    if (distance >= PULL && enabled && !refreshing) onRefresh?.();
  });

  useEffect(() => {
    // The scroll view has to be the first child of the frame; the spinner is drawn after it.
    const scroller = (frame.current as unknown as HTMLElement).firstElementChild as HTMLElement;
    let start: Touch | undefined;
    let distance = 0;
    const pull = (to: number) => {
      distance = to;
      setPulled(to);
    };
    const onTouchStart = ({ touches }: TouchEvent) => {
      // A second finger fires this again and ends the pull's tracking.
      start = scroller.scrollTop <= 0 && touches.length === 1 ? touches[0] : undefined;
    };
    const onTouchMove = (event: TouchEvent) => {
      const finger = event.touches[0];
      if (!start || !finger) return;
      const down = finger.clientY - start.clientY;
      // The first move decides: further down than sideways is a pull. Once the distance is above
      // 0, the direction no longer matters.
      const isPull = distance > 0 || down > Math.abs(finger.clientX - start.clientX);
      // A move that cannot be cancelled already belongs to the browser's own scrolling. The rest
      // of this touch is then ignored.
      if (!isPull || !event.cancelable) {
        start = undefined;
        return;
      }
      // Keeps the browser from pulling the whole page.
      event.preventDefault();
      // The spinner goes half as far as the finger: 128 pixels reach the 64 that refresh, and it
      // stops at 96.
      pull(Math.min(Math.max(down / 2, 0), PULL * 1.5));
    };
    const onTouchEnd = () => {
      if (distance > 0) release(distance);
      start = undefined;
      pull(0);
    };
    scroller.addEventListener('touchstart', onTouchStart, { passive: true });
    // Must not be passive, or the browser would ignore `preventDefault`.
    scroller.addEventListener('touchmove', onTouchMove, { passive: false });
    scroller.addEventListener('touchend', onTouchEnd);
    scroller.addEventListener('touchcancel', onTouchEnd);
    return () => {
      scroller.removeEventListener('touchstart', onTouchStart);
      scroller.removeEventListener('touchmove', onTouchMove);
      scroller.removeEventListener('touchend', onTouchEnd);
      scroller.removeEventListener('touchcancel', onTouchEnd);
    };
  }, []);

  // At 64 the spinner's top is 64 - 40 = 24 below the progress offset. At 10 it is -30, where the
  // frame's hidden overflow cuts it off.
  const offset = refreshing ? PULL : pulled;
  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      {offset > 0 && (
        <View
          role="progressbar"
          pointerEvents="none"
          style={[styles.spinner, { top: progressViewOffset + offset - styles.spinner.height }]}
          testID={testID}
        >
          <ActivityIndicator animating={refreshing} color={colors?.[0] ?? '#18181B'} size={22} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  spinner: {
    position: 'absolute',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.3)',
  },
});

export const RefreshControl =
  PullToRefresh as unknown as typeof import('./refresh-control').RefreshControl;
