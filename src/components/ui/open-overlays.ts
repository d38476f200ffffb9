import { useEffect, useId } from 'react';
import { create } from 'zustand';

/** The sheets and viewers that lie over the screens now, the topmost last. */
const useOpenOverlays = create<{ ids: string[] }>()(() => ({ ids: [] }));

/** Reports one for as long as `open` holds, and tells whether it is the topmost. */
export function useOpenOverlay(open: boolean): boolean {
  const id = useId();
  useEffect(() => {
    if (!open) return;
    useOpenOverlays.setState(({ ids }) => ({ ids: [...ids, id] }));
    return () =>
      useOpenOverlays.setState(({ ids }) => ({ ids: ids.filter((other) => other !== id) }));
  }, [id, open]);
  return useOpenOverlays(({ ids }) => ids.at(-1) === id);
}

/** Guides wait while this holds: their mask would lie over the sheet and block its buttons. */
export const useHasOpenOverlay = () => useOpenOverlays(({ ids }) => ids.length > 0);
