import {
  addNotificationResponseReceivedListener,
  AndroidImportance,
  AndroidNotificationPriority,
  cancelScheduledNotificationAsync,
  clearLastNotificationResponse,
  dismissNotificationAsync,
  getLastNotificationResponse,
  getPermissionsAsync,
  type NotificationResponse,
  requestPermissionsAsync,
  scheduleNotificationAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { Platform } from 'react-native';

import type { PermissionAnswer } from './camera-permission';

export type LocalNotification = {
  /** A later one with the same identifier takes its place. */
  identifier: string;
  channelId: string;
  title: string;
  body: string;
  /** Comes back with a tap. */
  data: Record<string, unknown>;
  /** Stays until it is replaced or dismissed, also when it is tapped or swiped. */
  isLasting?: boolean;
};

export type NotificationTap = {
  identifier: string;
  action: string;
  /** When the notification was posted, in milliseconds. */
  date: number;
  data: Record<string, unknown>;
};

const SHOWN_AT_LATEST_MS = 3000;

const { LOW, DEFAULT } = AndroidNotificationPriority;
const onShown = new Map<string, () => void>();

/** Older systems have no question about notifications, only a setting. */
export const canAskForNotifications = Number(Platform.Version) >= 33;
export const getNotificationPermission = (): Promise<PermissionAnswer> => getPermissionsAsync();
export const requestNotificationPermission = (): Promise<PermissionAnswer> =>
  requestPermissionsAsync();

/** Makes a channel without sound, vibration and badge, or gives it its texts in another language. */
export async function writeQuietChannel(
  id: string,
  texts: { name: string; description: string },
): Promise<void> {
  await setNotificationChannelAsync(id, {
    ...texts,
    importance: AndroidImportance.LOW,
    showBadge: false,
    enableVibrate: false,
    sound: null,
  });
}

/** While the app is in front, notifications only join the list, without a banner or a sound. */
export function keepNotificationsQuiet(): void {
  const tell = (identifier: string) => onShown.get(identifier)?.();
  setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: false,
      shouldShowList: true,
      shouldPlaySound: false,
      shouldSetBadge: false,
      priority: LOW,
    }),
    handleSuccess: tell,
    handleError: tell,
  });
}

/**
 * Ends when the notification can be seen: a dismissal before that would miss it. In the background
 * nobody tells, so the wait has an end.
 */
export async function postNotification(notification: LocalNotification): Promise<void> {
  const { identifier, channelId, isLasting = false, ...content } = notification;
  const isShown = new Promise<void>((resolve) => {
    onShown.set(identifier, resolve);
    setTimeout(resolve, SHOWN_AT_LATEST_MS);
  });
  await scheduleNotificationAsync({
    identifier,
    trigger: { channelId },
    content: {
      ...content,
      sound: false,
      sticky: isLasting,
      autoDismiss: !isLasting,
      priority: isLasting ? LOW : DEFAULT,
    },
  });
  await isShown;
  onShown.delete(identifier);
}

/** Also one that is still on its way. */
export async function dismissNotification(identifier: string): Promise<void> {
  await Promise.allSettled([
    cancelScheduledNotificationAsync(identifier),
    dismissNotificationAsync(identifier),
  ]);
}

export function onNotificationTap(listener: (tap: NotificationTap) => void): () => void {
  const subscription = addNotificationResponseReceivedListener((response) =>
    listener(tapOf(response)),
  );
  return () => subscription.remove();
}

/** The tap that started the app or brought it back. It is handed over once. */
export function takeLastNotificationTap(): NotificationTap | null {
  const response = getLastNotificationResponse();
  if (!response) return null;
  clearLastNotificationResponse();
  return tapOf(response);
}

const tapOf = ({ actionIdentifier, notification }: NotificationResponse): NotificationTap => ({
  identifier: notification.request.identifier,
  action: actionIdentifier,
  date: notification.date,
  data: notification.request.content.data ?? {},
});
