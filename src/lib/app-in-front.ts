import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const watch = (listener: () => void) => {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
};

/** False while the user is in another app. What moves on its own rests then. */
export const useIsInFront = () =>
  useSyncExternalStore(watch, () => AppState.currentState === 'active');
