/** Will open the notification that started the app, once the router is up; none is sent yet. */
export function flushPendingNotificationRoute(): void {}
