import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';

export const canShareFiles = (): Promise<boolean> => isAvailableAsync();

/** Offers a file to other apps. Some phones reject when the user closes the list of apps. */
export const shareFile = (
  uri: string,
  options: { mimeType: string; dialogTitle: string },
): Promise<void> => shareAsync(uri, options);

/** The same for a text. */
export async function shareText(message: string, dialogTitle?: string): Promise<void> {
  await Share.share({ message }, dialogTitle ? { dialogTitle } : {});
}
