import { router } from 'expo-router';

import { openTab } from '@/navigation/open-tab';

/** Will open the notification that started the app, once the router is up; none is sent yet. */
export function flushPendingNotificationRoute(): void {}

const WORK = /^\/gallery\/work\/([\w-]+)$/;

/** Opens what a notification of the app's own is about, or else the messages. */
export function handleNotificationOpened({ url }: { url?: unknown }): void {
  if (typeof url !== 'string' || !url) return;
  const id = WORK.exec(url)?.[1];
  if (id) router.push({ pathname: '/gallery/work/[id]', params: { id } });
  else openTab('/(tabs)/messages');
}
