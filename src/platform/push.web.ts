/*
 * Plays the push service for a browser. Nearly all operations come from one builder, which records
 * the call, looks up in a setting how it shall go, and changes the stored account or tags only on
 * success. Notifications and messages arrive as device events, which are passed to the listeners.
 */
import { deviceSetting, onDeviceEvent, parveloDevice, recordDeviceCall } from './browser-console';
import type { PushNotification } from './push';
import { PUSH_SUCCESS_CODE } from './push-codes';

/** How an operation goes, by its name in the setting "push.answers". It fails without a code. */
type Answer = { code?: string | null; delayMs?: number };

const operation =
  <Details extends unknown[]>(name: string, act?: (...details: Details) => void) =>
  async (...details: Details) => {
    recordDeviceCall(`push.${name}`, details);
    const answers = deviceSetting<Record<string, Answer>>('push.answers', {});
    // An operation that the setting does not name succeeds at once. The default replaces a missing
    // code but not null, which therefore reaches the throw below.
    const { code = PUSH_SUCCESS_CODE, delayMs = 0 } = answers[name] ?? {};
    if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
    if (code === null) throw new Error(`The push service cannot be reached: ${name}`);
    // Any other code is returned without the change, as from a service that answers but declines.
    if (code === PUSH_SUCCESS_CODE) act?.(...details);
    return { code };
  };

const listenTo = (event: string) => (listener: (notification: PushNotification) => void) => {
  onDeviceEvent(`push.${event}`, listener);
};

const tags = () => deviceSetting<string[]>('push.tags', []);
/**
 * Binding also removes the added tags first, so none is stored twice: "a, b" with "b, c" added
 * becomes "a, b, c".
 */
const without = (gone: string[]) => tags().filter((tag) => !gone.includes(tag));

/** The settings "push.account" and "push.tags" are what the service knows of this device. */
export const push: typeof import('./push').push = {
  setLogLevel: async () => {},
  initPush: operation('initPush'),
  initAndroidThirdPush: operation('initAndroidThirdPush'),
  getDeviceId: async () => deviceSetting('push.deviceId', 'browser'),
  bindAccount: operation('bindAccount', (userId: string) =>
    parveloDevice.set('push.account', userId),
  ),
  unbindAccount: operation('unbindAccount', () => parveloDevice.set('push.account', null)),
  bindDeviceTag: operation('bindDeviceTag', (added: string[]) =>
    parveloDevice.set('push.tags', [...without(added), ...added]),
  ),
  unbindDeviceTag: operation('unbindDeviceTag', (gone: string[]) =>
    parveloDevice.set('push.tags', without(gone)),
  ),
  createAndroidChannelGroup: operation('createAndroidChannelGroup'),
  createAndroidChannel: operation('createAndroidChannel'),
  addNotificationOpenedCallback: listenTo('onNotificationOpened'),
  addNotificationClickedWithNoAction: listenTo('onNotificationClickedWithNoAction'),
  addNotificationCallback: listenTo('onNotification'),
  addMessageCallback: listenTo('onMessage'),
};
