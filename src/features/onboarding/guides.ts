import { createRef, type RefObject, useState } from 'react';
import type { View } from 'react-native';

export type GuideKey =
  'qd-pick-style' | 'qd-upload' | 'qd-adjust' | 'qd-print-side' | 'qd-pick-color';

// Screens say here which guides they want and what these point at. There are no guides yet.

/**
 * Marks the view that a guide points at: spread the result onto it. The view needs
 * `collapsable={false}`, or there is nothing to measure on Android.
 */
export function useGuideAnchor(
  _anchorKey: GuideKey,
  _options: { enabled?: boolean } = {},
): { ref: RefObject<View | null> } {
  const [anchor] = useState(() => ({ ref: createRef<View>() }));
  return anchor;
}

/** Asks for a guide while `enabled`, unless the user has completed it. */
export function usePageGuide(
  _key: GuideKey,
  _options: { enabled?: boolean; prioritized?: boolean } = {},
): void {}

/** The guide that is shown now. */
export const useActiveGuideKey = (): GuideKey | null => null;

/** The user has done what the guide at this anchor asks for. */
export function completeGuideStep(_anchorKey: GuideKey): void {}

/** Counts the guide as seen, even if it never showed. */
export function completeGuide(_key: GuideKey): void {}

/** Takes the guide away, to come back later. */
export function suspendGuide(_key: GuideKey): void {}

export function resumeGuide(_key: GuideKey): void {}
