import { getStringAsync, hasStringAsync, setStringAsync } from 'expo-clipboard';

/** Empty when the clipboard holds no text. Android tells the user about each real read. */
export async function readClipboard(): Promise<string> {
  return (await hasStringAsync()) ? getStringAsync() : '';
}

export async function writeClipboard(text: string): Promise<void> {
  await setStringAsync(text);
}
