import { Linking } from 'react-native';

/** Hands an address to whichever app the system has for it, and fails when there is none. */
export async function openUrl(url: string): Promise<void> {
  await Linking.openURL(url);
}

/** The system's page about this app, where the user can change what it may do. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();
