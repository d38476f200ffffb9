import { afterSalesKeys } from '@/features/after-sales/queries';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';
import type { RouterDestination } from '@/navigation/app-links';
import { openLink } from '@/navigation/open-link';
import { topScreen } from '@/navigation/top-screen';
import type { PushNotification } from '@/platform/push';

import { acknowledgeInboxMessage } from './inbox/read-queue';
import { matchNotificationLinkRoute } from './notification-links';
import { extractNotificationData } from './notification-payload';
import { openSingle } from './open-single';

const logger = getLogger('PUSH');

/** Where a tap leads that came without a screen to open it from. Of several, the last one counts. */
let waiting: RouterDestination | null = null;

/** For a notification that the server sent: its message counts as read from now on. */
export function handleRemoteNotificationOpened(payload: PushNotification): void {
  const { inboxMessageId, url } = extractNotificationData(payload);
  if (inboxMessageId) {
    acknowledgeInboxMessage(inboxMessageId).catch((error: unknown) =>
      logger.warn('Failed to mark the opened remote notification as read', error),
    );
  }
  if (url)
    openFromNotification(matchNotificationLinkRoute(url) ?? { pathname: '/(tabs)/messages' });
}

/**
 * A tap can start the app. It can also bring back one that was left with the back button: Android
 * makes its screens anew then, and the tap may come before them.
 */
export function openFromNotification(destination: RouterDestination): void {
  if (!topScreen()) {
    waiting = destination;
    logger.debug('Notification route queued (router not ready yet)');
    return;
  }
  try {
    open(destination);
  } catch (error) {
    logger.error('router.push failed after ready', error);
    waiting = destination;
  }
}

/** Opens what was tapped before there was a screen. */
export function flushPendingNotificationRoute(): void {
  // During its first effects, the router does not know yet which screen is in front.
  setTimeout(() => {
    const destination = waiting;
    waiting = null;
    if (!destination) return;
    try {
      open(destination);
      logger.info('Flushed pending notification route');
    } catch (error) {
      logger.error('Failed to flush pending notification route', error);
    }
  }, 0);
}

function open(destination: RouterDestination): void {
  if (destination.pathname === '/after-sales/[id]') {
    void queryClient.invalidateQueries({ queryKey: afterSalesKeys.all });
    openSingle(destination);
  } else {
    openLink(destination);
  }
}
