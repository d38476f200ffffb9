import { Linking } from 'react-native';

/** The link that started the app; null when the user opened it from the home screen. */
export const getLaunchUrl = (): Promise<string | null> => Linking.getInitialURL();
