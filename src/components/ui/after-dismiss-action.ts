import { useEffect, useRef } from 'react';

/**
 * Lets a sheet or dialog close before the next step begins: `closeThen` closes it and keeps the
 * step, `onDismissed` runs it once the closing animation has ended. Told of `visible`, it drops the step
 * of a sheet that is opened again before it has closed.
 */
export function useAfterDismissAction(close: () => void, visible = false) {
  const pending = useRef<(() => void) | undefined>(undefined);
  useEffect(() => {
    if (visible) pending.current = undefined;
  }, [visible]);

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
