/*
 * Keeps the phone's notifications and their permission in device settings, so that a browser can
 * play them. Posting and dismissing rewrite the stored list, and a tap looks its notification up
 * there. Taps reach the app in two ways, as events while it listens and as missed events when it
 * starts, and both go through the same lookup.
 */
import { deviceSetting, onDeviceEvent, parveloDevice, takeMissedEvents } from './browser-console';
import type { LocalNotification, NotificationTap } from './local-notifications';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./local-notifications');
type Setting = 'ask' | 'granted' | 'refused';
type Shown = LocalNotification & { date: number };

/**
 * The setting "notifications.shown" is the phone's list of them. The event "notifications.tap" with
 * an identifier taps one; before a page is opened, it is the tap that starts the app.
 */
const shown = () => deviceSetting<Shown[]>('notifications.shown', []);
const without = (identifier: string) => shown().filter((each) => each.identifier !== identifier);

/**
 * Turns the one stored word into the two flags: "ask" gives granted false and canAskAgain true,
 * "refused" gives false for both, and "granted" gives true for both.
 */
const answer = () => {
  const setting = deviceSetting<Setting>('notifications.permission', 'ask');
  return { granted: setting === 'granted', canAskAgain: setting !== 'refused' };
};

export const canAskForNotifications: Native['canAskForNotifications'] = true;

export const getNotificationPermission: Native['getNotificationPermission'] = async () => answer();

export const requestNotificationPermission: Native['requestNotificationPermission'] = async () => {
  // After a refusal no dialog opens, and the caller gets the stored refusal back.
  if (answer().canAskAgain) {
    const choice = await visitOutsideApp<Setting>({
      app: 'Android',
      text: 'Allow Parvelo to send notifications?',
      answers: { Allow: 'granted', "Don't allow": 'refused' },
    });
    parveloDevice.set('notifications.permission', choice);
  }
  return answer();
};

export const writeQuietChannel: Native['writeQuietChannel'] = async () => {};

export const keepNotificationsQuiet: Native['keepNotificationsQuiet'] = () => {};

export const postNotification: Native['postNotification'] = async (notification) => {
  const date = Date.now();
  // Dropping the old entry first keeps identifiers unique, which the lookup in tap relies on. A
  // replacement moves to the end of the list with a new date.
  const others = without(notification.identifier);
  parveloDevice.set('notifications.shown', [...others, { ...notification, date }]);
};

export const dismissNotification: Native['dismissNotification'] = async (identifier) =>
  parveloDevice.set('notifications.shown', without(identifier));

/**
 * Gives null for an identifier that is not in the list, so a tap on something already dismissed is
 * not reported.
 */
function tap(identifier: string | undefined): NotificationTap | null {
  const tapped = shown().find((each) => each.identifier === identifier);
  if (!tapped) return null;
  // Read before the entry goes: tapped still holds the date and data that are returned below. A
  // lasting notification stays in the list.
  if (!tapped.isLasting) void dismissNotification(tapped.identifier);
  const { date, data } = tapped;
  return { identifier: tapped.identifier, action: 'default', date, data };
}

export const onNotificationTap: Native['onNotificationTap'] = (listener) =>
  onDeviceEvent<string>('notifications.tap', (identifier) => {
    const news = tap(identifier);
    if (news) listener(news);
  });

/**
 * Only the latest missed tap counts. With none, at(-1) gives undefined, which matches no
 * identifier, and the result is null.
 */
export const takeLastNotificationTap: Native['takeLastNotificationTap'] = () =>
  tap(takeMissedEvents<string>('notifications.tap').at(-1));
