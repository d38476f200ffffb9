import { useEffect, useEffectEvent } from 'react';

import { onBackButton } from './back-button-events';

/**
 * Runs `onBack` when the back button is pressed, while `enabled`. The press then counts as
 * handled, unless `onBack` returns false. Of several components, the one enabled last is asked
 * first; rendering again does not change the order, so a screen never takes the key from the alert
 * above it.
 */
export function useBackButton(onBack: () => boolean | void, enabled = true): void {
  const handle = useEffectEvent(() => onBack() !== false);
  useEffect(() => (enabled ? onBackButton(() => handle()) : undefined), [enabled]);
}
