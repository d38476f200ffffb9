/*
 * Acts out updates with device settings in place of a native client. A check offers what
 * `updates.bundle` holds, `updateBundle` marks it as staged, and `reload` clears both settings
 * before it loads the page again.
 */
import { deviceSetting, parveloDevice, recordDeviceCall } from './browser-console';

/** It never runs another bundle: a reload only starts the same page again. */
export const updateClient: typeof import('./update-client').updateClient = {
  configure: () => {},
  setRequestHeaders: () => {},
  checkForUpdate: async (options) => {
    recordDeviceCall('updates.check', options);
    const update = deviceSetting('updates.bundle', null as null | { shouldForceUpdate: boolean });
    if (!update) return null;
    const updateBundle = async () => {
      parveloDevice.set('updates.staged', true);
      return true;
    };
    // The spread follows the defaults, so an `id` or `status` in the setting would replace them.
    return { id: 'next', status: 'UPDATE', ...update, updateBundle };
  },
  isUpdateDownloaded: () => deviceSetting('updates.staged', false),
  reload: async () => {
    recordDeviceCall('updates.reload');
    parveloDevice.set('updates.staged', false);
    parveloDevice.set('updates.bundle', null);
    window.location.reload();
  },
  getAppVersion: () => deviceSetting('app.version', '1.0.0'),
  getBuildVersion: () => deviceSetting('app.build', '1'),
};
