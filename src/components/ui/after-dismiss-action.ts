import { useCallback, useRef } from 'react';

/**
 * Lets a sheet or dialog close before the next step begins: `closeThen` closes it and keeps the
 * step, `onDismissed` runs it once the closing animation has ended.
 */
export function useAfterDismissAction(close: () => void) {
  const pending = useRef<(() => void) | undefined>(undefined);

  const closeThen = useCallback(
    (action: () => void) => {
      pending.current = action;
      close();
    },
    [close],
  );

  const onDismissed = useCallback(() => {
    const action = pending.current;
    pending.current = undefined;
    action?.();
  }, []);

  return { closeThen, onDismissed };
}
