import { useEffect, useRef } from 'react';

/** One timer of a component: each start takes the place of the last, and it ends with the component. */
export function useTimer() {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return {
    stop: () => clearTimeout(timer.current),
    start(act: () => unknown, ms: number) {
      clearTimeout(timer.current);
      timer.current = setTimeout(act, ms);
    },
  };
}
