import { useEffect, useState } from 'react';
import { View, type ViewProps } from 'react-native';

/** Longer than a hasty second tap takes, and shorter than reading what there is to press. */
const SHIELDED_MS = 500;

/**
 * Around buttons that come to lie where the tap fell that opened them. They take no presses in the
 * first moment on the screen, so that a double tap neither buys nor chooses anything.
 */
export function DoubleTapShield(props: ViewProps) {
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => setIsOver(true), SHIELDED_MS);
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, []);
  return <View pointerEvents={isOver ? 'auto' : 'none'} {...props} />;
}
