import { type RefObject, useEffect, useEffectEvent, useId, useRef } from 'react';
import { StyleSheet, type View } from 'react-native';
import { create } from 'zustand';

import { useBackButton } from '@/platform/back-button';
import { moveScreenReaderTo } from '@/platform/screen-reader';

// The places where overlays are drawn, from bottom to top.
/** A campaign pop-up hides these from the screen reader, as it does the screens. */
export const SCREEN_LAYERS = ['bottom-sheets', 'image-viewer', 'guide-overlay'] as const;
export const APP_LAYERS = [
  'dialogs',
  'creator-growth-popups',
  'in-app-notifications',
  'alerts',
  'alert-dialogs',
  'toasts',
] as const;
const LAYERS = [...SCREEN_LAYERS, ...APP_LAYERS];
export type OverlayLayer = (typeof LAYERS)[number];

type Overlay = { id: string; layer: OverlayLayer; goBack: () => void };

/** What lies over the screens now, the topmost last. */
const useOpenOverlays = create<{ overlays: Overlay[] }>()(() => ({ overlays: [] }));

const topmost = () => useOpenOverlays.getState().overlays.at(-1);

/**
 * Reports one for as long as `open` holds, and tells whether it is the topmost: only then does the
 * back button run `onBack`.
 */
export function useOpenOverlay(layer: OverlayLayer, open: boolean, onBack: () => void): boolean {
  const id = useId();
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!open) return;
    const overlay: Overlay = { id, layer, goBack: () => goBack() };
    useOpenOverlays.setState(({ overlays }) => ({
      overlays: [...overlays, overlay].sort(
        (one, other) => LAYERS.indexOf(one.layer) - LAYERS.indexOf(other.layer),
      ),
    }));
    return () =>
      useOpenOverlays.setState(({ overlays }) => ({
        overlays: overlays.filter((other) => other !== overlay),
      }));
  }, [id, layer, open]);
  // The one that opened last is asked first, and may lie beneath another.
  useBackButton(() => void topmost()?.goBack(), open);
  return useOpenOverlays(({ overlays }) => overlays.at(-1)?.id === id);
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

/** While this holds, the screens are hidden from the screen reader, and nothing opens by itself. */
export const useHasOpenOverlay = () => useOpenOverlays(({ overlays }) => overlays.length > 0);

export const hasOpenOverlay = () => topmost() !== undefined;
