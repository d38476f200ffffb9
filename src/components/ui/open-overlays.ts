import { useEffect } from 'react';
import { create } from 'zustand';

const useCount = create<{ count: number }>()(() => ({ count: 0 }));

/** Counts a sheet or viewer as open for as long as `open` holds. */
export function useReportOpenOverlay(open: boolean): void {
  useEffect(() => {
    if (!open) return;
    useCount.setState(({ count }) => ({ count: count + 1 }));
    return () => useCount.setState(({ count }) => ({ count: count - 1 }));
  }, [open]);
}

/** True while something lies over the screens that a guide must not cover. */
export const useHasOpenOverlay = () => useCount(({ count }) => count > 0);
