import { getStringAsync, hasStringAsync, setStringAsync } from 'expo-clipboard';
import { AppState } from 'react-native';

/** Empty when the clipboard holds no text. Android tells the user about each real read. */
export async function readClipboard(): Promise<string> {
  return (await hasStringAsync()) ? getStringAsync() : '';
}

export async function writeClipboard(text: string): Promise<void> {
  await setStringAsync(text);
}

/**
 * Runs when the user comes back to the app. Android shows the clipboard only to the app whose window
 * has the focus, which arrives a moment after the app counts as active.
 */
export function onClipboardReadable(listener: () => void): () => void {
  const subscription = AppState.addEventListener('focus', listener);
  return () => subscription.remove();
}
