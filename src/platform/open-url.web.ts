/*
 * Plays leaving for another app: a dialog names the app and offers only the way back. Neither
 * function waits for that answer, so both resolve while the dialog is still open.
 */
import { deviceSetting, recordDeviceCall } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./open-url');

const LEAVE = { 'Back to Parvelo': null };

/** Web addresses and phone numbers have an app here; the setting "links.schemes" names others. */
export const openUrl: Native['openUrl'] = async (url) => {
  const schemes = deviceSetting('links.schemes', ['http:', 'https:', 'tel:']);
  // A text without a scheme makes URL throw, which rejects the promise just as an unlisted scheme
  // such as "mailto:" does by default.
  const { protocol } = new URL(url);
  if (!schemes.includes(protocol)) throw new Error(`No app opens ${url}`);
  recordDeviceCall('links.open', url);
  const app = protocol === 'tel:' ? 'Phone' : 'Browser';
  void visitOutsideApp({ app, text: url, answers: LEAVE });
};

export const openAppSettings: Native['openAppSettings'] = async () => {
  void visitOutsideApp({ app: 'Settings', text: 'Parvelo', answers: LEAVE });
};
