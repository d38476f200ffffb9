import { deviceSetting } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./open-url');

const LEAVE = { 'Back to Parvelo': null };

/** Only web addresses have an app here, unless the setting "links.schemes" names others. */
export const openUrl: Native['openUrl'] = async (url) => {
  const schemes = deviceSetting('links.schemes', ['http:', 'https:']);
  if (!schemes.includes(new URL(url).protocol)) throw new Error(`No app opens ${url}`);
  void visitOutsideApp({ app: 'Browser', text: url, answers: LEAVE });
};

export const openAppSettings: Native['openAppSettings'] = async () => {
  void visitOutsideApp({ app: 'Settings', text: 'Parvelo', answers: LEAVE });
};
