import { useEffect, useRef, useState } from 'react';
import { AppState, Dimensions } from 'react-native';

import { type KeyboardCoordinates, currentKeyboard, onKeyboardChange } from './keyboard-events';

/** `height` is how much of the screen the keyboard covers, in dp. */
export type KeyboardMetrics = { visible: boolean; height: number };

const HIDDEN: KeyboardMetrics = { visible: false, height: 0 };

/** When the app comes back, the keyboard may still be on its way. */
const SETTLED_AFTER_MS = 250;

/** More than any bar of the system under the keyboard. */
const ABOVE_ALL_BARS = 64;

export function getKeyboardCoveredHeight({ screenY, height }: KeyboardCoordinates): number {
  const covered = Dimensions.get('screen').height - screenY;
  if (covered <= 0) return 0;
  // In a split screen, most of the keyboard may lie over the other app.
  return covered - height > ABOVE_ALL_BARS ? height : Math.max(height, covered);
}

function toMetrics(keyboard: KeyboardCoordinates | undefined): KeyboardMetrics {
  const height = keyboard ? getKeyboardCoveredHeight(keyboard) : 0;
  return height > 0 ? { visible: true, height } : HIDDEN;
}

export function useKeyboardMetrics(): KeyboardMetrics {
  const [metrics, setMetrics] = useState(() => toMetrics(currentKeyboard()));
  const published = useRef(metrics);

  useEffect(() => {
    let frame = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const publish = (next: KeyboardMetrics) => {
      const { visible, height } = published.current;
      if (next.visible === visible && Math.abs(next.height - height) < 1) return;
      published.current = next;
      setMetrics(next);
    };
    const cancelReads = () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
    const read = () => publish(toMetrics(currentKeyboard()));

    const stopListening = onKeyboardChange((keyboard) => publish(toMetrics(keyboard)));
    // The system hides the keyboard of an app in the background without telling it.
    const appState = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return;
      cancelReads();
      frame = requestAnimationFrame(read);
      timer = setTimeout(read, SETTLED_AFTER_MS);
    });
    return () => {
      stopListening();
      appState.remove();
      cancelReads();
    };
  }, []);

  return metrics;
}

export const useKeyboardVisible = () => useKeyboardMetrics().visible;
