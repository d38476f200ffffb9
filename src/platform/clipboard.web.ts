import { setStringAsync } from 'expo-clipboard';
import { AppState } from 'react-native';

import { deviceSetting, parveloDevice, recordDeviceCall } from './browser-console';

type Native = typeof import('./clipboard');

/** The browser asks the user before a page reads the real clipboard: what the app reads is played. */
export const readClipboard: Native['readClipboard'] = async () =>
  deviceSetting('clipboard.text', '');

export const writeClipboard: Native['writeClipboard'] = async (text) => {
  recordDeviceCall('clipboard.write', text);
  parveloDevice.set('clipboard.text', text);
  // The app empties only what it has read, and that was not the real one. A browser may refuse.
  if (text) await setStringAsync(text).catch(() => false);
};

export const onClipboardReadable: Native['onClipboardReadable'] = (listener) => {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener();
  });
  return () => subscription.remove();
};
