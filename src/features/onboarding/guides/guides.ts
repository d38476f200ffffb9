import { useFocusEffect } from 'expo-router/react-navigation';
import { createRef, type RefObject, useCallback, useEffect, useState } from 'react';
import type { View } from 'react-native';

import { type Rect, useGuideStore } from './guide-store';
import type { GuideKey } from './guide-table';
import { useOnboardingState } from '../onboarding-state';

/** Lets the screen settle before something on it is pointed out. */
const DELAY_MS = 450;

/** The place of a view in the window, or null when it has none. */
const measure = (view: View | null) =>
  new Promise<Rect | null>((resolve) => {
    if (!view) resolve(null);
    view?.measureInWindow((x, y, width, height) =>
      resolve(width > 0 && height > 0 ? { x, y, width, height } : null),
    );
  });

/**
 * Marks the view that a guide points at: spread the result onto it. The view needs
 * `collapsable={false}`, or there is nothing to measure on Android.
 */
export function useGuideAnchor(
  anchorKey: GuideKey,
  { enabled = true }: { enabled?: boolean } = {},
): { ref: RefObject<View | null> } {
  const [anchor] = useState(() => ({ ref: createRef<View>() }));
  useEffect(() => {
    if (!enabled) return;
    const measureAnchor = () => measure(anchor.ref.current);
    const { registerAnchor, unregisterAnchor } = useGuideStore.getState();
    registerAnchor(anchorKey, measureAnchor);
    return () => unregisterAnchor(anchorKey, measureAnchor);
  }, [anchor, anchorKey, enabled]);
  return anchor;
}

/**
 * Asks for a guide while `enabled`, unless the user has completed it. It goes when another screen
 * opens, and comes back with this one.
 */
export function usePageGuide(
  key: GuideKey,
  { enabled = true, prioritized = false }: { enabled?: boolean; prioritized?: boolean } = {},
): void {
  const { data } = useOnboardingState();
  const isWanted = enabled && data !== undefined && !data.completedGuides.includes(key);
  useFocusEffect(
    useCallback(() => {
      if (!isWanted) return;
      const { requestGuide, cancelRequest } = useGuideStore.getState();
      const timer = setTimeout(() => requestGuide(key, { prioritized }), DELAY_MS);
      return () => {
        clearTimeout(timer);
        cancelRequest(key);
      };
    }, [isWanted, key, prioritized]),
  );
}

/** The guide that is shown now. */
export const useActiveGuideKey = (): GuideKey | null =>
  useGuideStore(({ active }) => active?.key ?? null);

/** The user has done what the guide at this anchor asks for. */
export const completeGuideStep = (anchorKey: GuideKey): void =>
  useGuideStore.getState().completeCurrentStep(anchorKey);

/** Counts the guide as seen, even if it never showed. */
export const completeGuide = (key: GuideKey): void => useGuideStore.getState().completeGuide(key);

/** Takes the guide away, to come back later. */
export const suspendGuide = (key: GuideKey): void => useGuideStore.getState().cancelRequest(key);

export const resumeGuide = (key: GuideKey): void => useGuideStore.getState().requestGuide(key);
