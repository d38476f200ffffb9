import { withPermissionNotice } from '@/components/ui/permission-notice';
import { galleryPost } from '@/features/gallery/api';
import { openFromNotification } from '@/features/notifications/notification-routes';
import { apiPath } from '@/lib/api-path';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { steadyNow } from '@/lib/steady-clock';
import {
  dismissNotification,
  getNotificationPermission,
  keepNotificationsQuiet,
  type LocalNotification,
  type NotificationTap,
  onNotificationTap,
  postNotification,
  requestNotificationPermission,
  takeLastNotificationTap,
  writeQuietChannel,
} from '@/platform/local-notifications';

const CHANNEL = 'parvelo_generation';
const KIND = 'gallery-generation';
/** All notices have it, so a new one takes the place of the last. */
const SUMMARY = `${KIND}:summary`;
const PROFILE = '/(tabs)/profile';

const logger = getLogger('UI');

/** Earlier versions of the app posted one for each task. */
const getLegacyGenerationNotificationId = (taskId: string) => `${KIND}:${taskId}`;

type StartedGeneration = { taskId: string; templateTitle: string };
type FinishedGeneration = StartedGeneration & { workId: string };

export const showGenerationStartedLocalNotification = ({
  taskId,
  templateTitle,
}: StartedGeneration): Promise<void> =>
  replaceNotification([taskId], {
    title: i18n._('HlL4A0' /* Generating your work */),
    body: templateTitle,
    data: { taskId, url: PROFILE },
    isLasting: true,
  });

export async function showGenerationCompletedLocalNotification(
  finished: FinishedGeneration[],
): Promise<void> {
  const last = finished.at(-1);
  if (!last) return;
  const { taskId, templateTitle, workId } = last;
  const completedCount = finished.length;
  await replaceNotification(
    finished.map((task) => task.taskId),
    completedCount === 1
      ? {
          title: i18n._('0i4PM1' /* Generation completed */),
          body: templateTitle,
          data: { taskId, workId, url: `/gallery/work/${encodeURIComponent(workId)}` },
        }
      : {
          title: i18n._('p2npVt' /* {completedCount} works are ready */, { completedCount }),
          body: i18n._('arsRk_' /* Tap to see them in your profile */),
          data: { taskId, url: PROFILE },
        },
  );
}

export const dismissGenerationLocalNotifications = (taskIds: string[] = []): Promise<void> =>
  inOrder(() => dismiss(taskIds));

let lastStep = Promise.resolve();

/** One step after the other: a dismissal must not reach the system before its notification. */
function inOrder(step: () => Promise<void>): Promise<void> {
  lastStep = lastStep.then(step);
  return lastStep;
}

async function dismiss(taskIds: string[]): Promise<void> {
  const identifiers = new Set([SUMMARY, ...taskIds.map(getLegacyGenerationNotificationId)]);
  await Promise.allSettled([...identifiers].map(dismissNotification));
}

type Notice = Pick<LocalNotification, 'title' | 'body' | 'data' | 'isLasting'>;

const replaceNotification = (taskIds: string[], notice: Notice): Promise<void> =>
  inOrder(async () => {
    try {
      await dismiss(taskIds);
      if (!(await ensureLocalNotificationPermission())) return;
      const data = { kind: KIND, taskIds, ...notice.data };
      await postNotification({ ...notice, identifier: SUMMARY, channelId: CHANNEL, data });
    } catch (error) {
      logger.warn('Failed to present gallery generation notification', error);
    }
  });

let wasAsked = false;

async function ensureLocalNotificationPermission(): Promise<boolean> {
  // Android shows the question only for an app that has a channel.
  await writeQuietChannel(CHANNEL, {
    name: i18n._('vJjXY8' /* AI-generated works */),
    description: i18n._(
      '5Dn0Rv' /* Shows generation progress and completion alerts for AI works */,
    ),
  });
  const { granted, canAskAgain } = await getNotificationPermission();
  if (granted) return true;
  if (canAskAgain) {
    return (await withPermissionNotice('notification', requestNotificationPermission)).granted;
  }
  // Android reports a question that was only waved away as refused for good. Each start of the app
  // asks once more; where it was refused, nobody sees anything of that.
  if (wasAsked) return false;
  wasAsked = true;
  return (await requestNotificationPermission()).granted;
}

const REPEATED_WITHIN_MS = 3000;
let lastTap = { key: '', at: 0 };

/** The system can report one tap twice: as what started the app, and to the listener. */
function openTap({ identifier, action, date, data }: NotificationTap): void {
  if (data.kind !== KIND) return;
  const [key, at] = [[identifier, action, data.url, date].join(':'), steadyNow()];
  // A notification that stays may well be tapped again later.
  if (key === lastTap.key && at - lastTap.at < REPEATED_WITHIN_MS) return;
  lastTap = { key, at };
  openFromNotification(
    typeof data.workId === 'string'
      ? { pathname: '/gallery/work/[id]', params: { id: data.workId, owner: 'me' } }
      : { pathname: PROFILE },
  );
}

/** Opens what a tapped notification is about, until the returned function is called. */
export function configureGenerationLocalNotifications(): () => void {
  keepNotificationsQuiet();
  try {
    const tap = takeLastNotificationTap();
    if (tap) openTap(tap);
  } catch (error) {
    logger.warn('Failed to read the last local notification response', error);
  }
  return onNotificationTap(openTap);
}

/** The app has told the user itself, so the server need not do it as well. */
export async function dismissPendingTaskNotification(taskId: string): Promise<void> {
  try {
    await galleryPost(apiPath`/gallery/tasks/${taskId}/dismiss-notification`);
  } catch (error) {
    const message = 'Failed to dismiss the pending gallery task notification';
    getLogger('QUERY').warn(message, error);
  }
}
