import { AccessibilityInfo } from 'react-native';

import { i18n } from '@/lib/i18n/i18n';

const listeners = new Set<() => void>();

/**
 * Whatever puts something into the cart calls it, and the badges of the cart answer. Who does not see
 * them hears it.
 */
export function emitCartAdded(): void {
  AccessibilityInfo.announceForAccessibility(i18n._('53MXe6' /* Added to cart */));
  for (const listener of listeners) listener();
}

/** Gives back the function that ends it. */
export function onCartAdded(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
