import { isAvailableAsync, shareAsync } from 'expo-sharing';

export const canShareFiles = (): Promise<boolean> => isAvailableAsync();

/** Offers a file to other apps. Some phones reject when the user closes the list of apps. */
export const shareFile = (
  uri: string,
  options: { mimeType: string; dialogTitle: string },
): Promise<void> => shareAsync(uri, options);
