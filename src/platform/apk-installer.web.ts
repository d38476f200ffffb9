import { deviceSetting, recordDeviceCall } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./apk-installer');

const installer: Native['apkInstaller'] = {
  contentUri: (fileUri) => fileUri.replace('file:///', 'content://parvelo/'),
  start: async (intent) => {
    recordDeviceCall('installer.start', intent);
    if (deviceSetting('installer.refuses', '') === intent.action) throw new Error('No activity');
    await visitOutsideApp({
      app: 'Package installer',
      text: 'Do you want to update this app?',
      answers: { Update: null, Cancel: null },
    });
  },
};

export const apkInstaller: Native['apkInstaller'] = deviceSetting('installer.available', true)
  ? installer
  : null;
