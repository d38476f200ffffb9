import { deviceSetting } from './browser-console';

/** A browser gets no push messages, unless the setting "push.keys" says otherwise. */
export const readPushKeys: typeof import('./push-keys').readPushKeys = () =>
  deviceSetting('push.keys', {});
