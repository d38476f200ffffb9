import { useRef } from 'react';

/**
 * Lets a sheet or dialog close before the next step begins: `closeThen` closes it and keeps the
 * step, `onDismissed` runs it once the closing animation has ended.
 */
export function useAfterDismissAction(close: () => void) {
  const pending = useRef<(() => void) | undefined>(undefined);

  const closeThen = (action: () => void) => {
    pending.current = action;
    close();
  };

  const onDismissed = () => {
    const action = pending.current;
    pending.current = undefined;
    action?.();
  };

  return { closeThen, onDismissed };
}
