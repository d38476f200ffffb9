import { type ReactNode, type Ref, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { DOUBLE_TAP_MS } from './past-double-tap';

/** Longer than a hasty second tap takes, and shorter than reading what there is to press. */
const SHIELDED_MS = 500;

/**
 * Around buttons that come to lie where a finger still is: in a sheet, or loaded later than their
 * screen. They take no presses in their first moment, so that a hasty tap neither buys nor chooses
 * anything.
 */
export function DoubleTapShield(props: ViewProps & { ref?: Ref<View> }) {
  const [isOver, setIsOver] = useState(false);
  useEffect(() => afterNextFrame(SHIELDED_MS, () => setIsOver(true)), []);
  return <Shield isUp={!isOver} {...props} />;
}

/** The same around all screens, for a shorter moment after each change from one to another. */
export function ScreenChangeShield({ screen, children }: { screen?: string; children: ReactNode }) {
  const [settledScreen, setSettledScreen] = useState(screen);
  useEffect(() => afterNextFrame(DOUBLE_TAP_MS, () => setSettledScreen(screen)), [screen]);
  return (
    <Shield isUp={screen !== settledScreen} style={styles.screens}>
      {children}
    </Shield>
  );
}

/**
 * Without `collapsable`, Android has this view only while it is up. With each change, all that is in
 * it would move to another parent, and a field would lose its keyboard.
 */
const Shield = ({ isUp, ...props }: ViewProps & { isUp: boolean }) => (
  <View collapsable={false} pointerEvents={isUp ? 'none' : 'auto'} {...props} />
);

/** Gives back the way to stop it. */
function afterNextFrame(delay: number, act: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(act, delay);
  });
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}

const styles = StyleSheet.create({ screens: { flex: 1 } });
