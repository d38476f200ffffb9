import { afterSalesKeys } from '@/features/after-sales/queries';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';
import { openLink } from '@/navigation/open-link';
import { openSingle } from './open-single';
import type { PushNotification } from '@/platform/push';

import { acknowledgeInboxMessage } from './inbox/read-queue';
import { matchNotificationLinkRoute } from './notification-links';
import { extractNotificationData } from './notification-payload';

const logger = getLogger('PUSH');

let isRouterReady = false;
/** Of several taps, the last one says where the user wants to be. */
let pendingUrl: string | null = null;

/** For a notification that the server sent: its message counts as read from now on. */
export function handleRemoteNotificationOpened(payload: PushNotification): void {
  const { inboxMessageId, url } = extractNotificationData(payload);
  if (inboxMessageId) {
    acknowledgeInboxMessage(inboxMessageId).catch((error: unknown) =>
      logger.warn('Failed to mark the opened remote notification as read', error),
    );
  }
  openWhenReady(url);
}

/** For a notification of the app's own. */
export function handleNotificationOpened(payload: PushNotification): void {
  openWhenReady(extractNotificationData(payload).url);
}

/** Opens what was tapped before there was a router. */
export function flushPendingNotificationRoute(): void {
  isRouterReady = true;
  // During its first effects, the router does not know yet which screen is in front.
  setTimeout(() => {
    const url = pendingUrl;
    pendingUrl = null;
    if (!url) return;
    try {
      navigateNotification(url);
      logger.info('Flushed pending notification route');
    } catch (error) {
      logger.error('Failed to flush pending notification route', error);
    }
  }, 0);
}

function openWhenReady(url: string | null): void {
  if (!url) return;
  if (!isRouterReady) {
    pendingUrl = url;
    logger.debug('Notification route queued (router not ready yet)');
    return;
  }
  try {
    navigateNotification(url);
  } catch (error) {
    logger.error('router.push failed after ready', error);
    pendingUrl = url;
  }
}

function navigateNotification(url: string): void {
  const destination = matchNotificationLinkRoute(url) ?? { pathname: '/(tabs)/messages' };
  if (destination.pathname === '/after-sales/[id]') {
    void queryClient.invalidateQueries({ queryKey: afterSalesKeys.all });
    openSingle(destination);
  } else {
    openLink(destination);
  }
}
