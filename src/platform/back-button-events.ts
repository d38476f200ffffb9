import { BackHandler } from 'react-native';

/** The last listener is asked first; one that returns true keeps the press from all others. */
export function onBackButton(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}
