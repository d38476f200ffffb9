import { deviceSetting, onDeviceEvent, recordDeviceCall } from './browser-console';

const DONE = { code: '10000' };

const done =
  (name: string) =>
  async (...details: unknown[]) => {
    recordDeviceCall(`push.${name}`, details);
    return DONE;
  };

export const push: typeof import('./push').push = {
  addListener: (name, listener) => ({ remove: onDeviceEvent(`push.${name}`, listener) }),
  setLogLevel: async () => {},
  initPush: done('initPush'),
  initVendorChannels: done('initVendorChannels'),
  getDeviceId: async () => deviceSetting('push.deviceId', 'browser'),
  bindAccount: done('bindAccount'),
  unbindAccount: done('unbindAccount'),
  bindDeviceTag: done('bindDeviceTag'),
  unbindDeviceTag: done('unbindDeviceTag'),
  createChannelGroup: done('createChannelGroup'),
  createChannel: done('createChannel'),
  areNotificationsEnabled: async () => deviceSetting('push.notificationsEnabled', true),
};
