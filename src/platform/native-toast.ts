import { ToastAndroid } from 'react-native';

/** The system's own short notice, for what it confirms itself elsewhere, such as a copied text. */
export const showNativeToast = (text: string): void => ToastAndroid.show(text, ToastAndroid.SHORT);
