import { useEffect } from 'react';

let holders = 0;

/**
 * While something holds it, the app does not restart by itself to apply an update: a half-written
 * form or a check by the camera would be lost. Gives back the call that ends the hold.
 */
export function holdRestart(): () => void {
  holders += 1;
  let isHeld = true;
  return () => {
    if (isHeld) holders -= 1;
    isHeld = false;
  };
}

export const isRestartHeld = () => holders > 0;

let unsavedScreens = 0;

/** Whether closing the screens that are open would lose something without a word. */
export const hasUnsavedScreen = () => unsavedScreens > 0;

/** Holds it for as long as the screen has something to lose. Some ask by themselves before they go. */
export function useRestartHold(isNeeded: boolean, { asksToLeave = false } = {}): void {
  useEffect(() => (isNeeded ? holdRestart() : undefined), [isNeeded]);
  const isUnsaved = isNeeded && !asksToLeave;
  useEffect(() => {
    if (!isUnsaved) return;
    unsavedScreens += 1;
    return () => {
      unsavedScreens -= 1;
    };
  }, [isUnsaved]);
}
