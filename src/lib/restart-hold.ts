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

/** Holds it for as long as the screen has something to lose. */
export function useRestartHold(isNeeded: boolean): void {
  useEffect(() => (isNeeded ? holdRestart() : undefined), [isNeeded]);
}
