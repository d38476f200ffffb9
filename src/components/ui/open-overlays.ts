import { type RefObject, useEffect, useId, useRef } from 'react';
import { StyleSheet, type View } from 'react-native';
import { create } from 'zustand';

import { moveScreenReaderTo } from '@/platform/screen-reader';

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

/** By then an overlay can be seen, and until then a screen reader does not find it. */
const COMING_UP_MS = 300;

/**
 * Takes the screen reader to an overlay that has become the topmost, be it because it opened or
 * because another one above it closed. What lies below is hidden from it. Give the overlay a name.
 */
export function useScreenReaderFocus(isTopmost: boolean): RefObject<View | null> {
  const overlay = useRef<View>(null);
  useEffect(() => {
    if (!isTopmost) return;
    const timer = setTimeout(() => {
      if (overlay.current) moveScreenReaderTo(overlay.current);
    }, COMING_UP_MS);
    return () => clearTimeout(timer);
  }, [isTopmost]);
  return overlay;
}

/**
 * The place of such an overlay that covers the whole window: Android's screen reader passes over what
 * is exactly as large.
 */
export const WITHIN_WINDOW = { ...StyleSheet.absoluteFill, bottom: 1 } as const;

/** Guides wait while this holds: their mask would lie over the sheet and block its buttons. */
export const useHasOpenOverlay = () => useOpenOverlays(({ ids }) => ids.length > 0);
