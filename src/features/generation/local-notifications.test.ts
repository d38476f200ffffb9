/*
 * Follows the notices about generation from the calls that post them to what the system then
 * presents, read back through expo-notifications. Posting and dismissing go through one queue in
 * the module, so awaiting the latest call also waits for those before it. That queue, the
 * presented notices and the memory of having asked for permission outlive a single test, so the
 * order of the tests matters.
 */
import * as notifications from 'expo-notifications';

import { initI18n, changeLocale } from '@/lib/i18n/i18n';

import {
  configureGenerationLocalNotifications,
  dismissGenerationLocalNotifications,
  showGenerationCompletedLocalNotification,
  showGenerationStartedLocalNotification,
} from './local-notifications';

const shown = async () =>
  (await notifications.getPresentedNotificationsAsync()).map(({ request }) => request.content);

beforeAll(() => {
  initI18n();
  changeLocale('en');
  configureGenerationLocalNotifications();
});

test('there is one notice at a time, and it says what a tap opens', async () => {
  // Not awaited on purpose: the second start queues behind this one, and its notice has the same
  // identifier, so just 'Poster' is left.
  void showGenerationStartedLocalNotification({ taskId: 'a', templateTitle: 'Badge' });
  await showGenerationStartedLocalNotification({ taskId: 'b', templateTitle: 'Poster' });
  expect(await shown()).toMatchObject([
    {
      title: 'Generating your work',
      body: 'Poster',
      data: { taskIds: ['b'], url: '/(tabs)/profile' },
    },
  ]);

  const finished = ['a', 'b'].map((id) => ({
    taskId: id,
    templateTitle: `Template ${id}`,
    workId: `work-${id}`,
  }));
  await showGenerationCompletedLocalNotification(finished.slice(0, 1));
  expect(await shown()).toMatchObject([
    { body: 'Template a', data: { workId: 'work-a', url: '/gallery/work/work-a' } },
  ]);
  await showGenerationCompletedLocalNotification(finished);
  const [both, ...others] = await shown();
  // With two finished works the data carries the task of the last one, "b".
  expect(both).toMatchObject({ title: '2 works are ready', data: { taskId: 'b' } });
  // No single work stands for several, so workId is left out and a tap leads to the profile.
  expect(both?.data).not.toHaveProperty('workId');
  expect(others).toEqual([]);
});

test('a dismissal does not miss the notice that is on its way', async () => {
  // Left running, so that the dismissal is requested before the notice has been posted.
  void showGenerationStartedLocalNotification({ taskId: 'a', templateTitle: 'Badge' });
  await dismissGenerationLocalNotifications();
  expect(await shown()).toEqual([]);
});

test('who only waved the question for notifications away is asked once more', async () => {
  // With canAskAgain false the code takes the path that asks once per start of the app.
  const dismissed = {
    granted: false,
    canAskAgain: false,
  } as notifications.NotificationPermissionsStatus;
  const read = jest.spyOn(notifications, 'getPermissionsAsync').mockResolvedValue(dismissed);
  const ask = jest.spyOn(notifications, 'requestPermissionsAsync').mockResolvedValue(dismissed);
  const start = (taskId: string) =>
    showGenerationStartedLocalNotification({ taskId, templateTitle: 'Badge' });
  await start('a');
  await start('b');
  expect(ask).toHaveBeenCalledTimes(1);
  // Both calls must be handed back before the third start, or it would still read a refusal and
  // post nothing.
  read.mockRestore();
  ask.mockRestore();
  await start('c');
  expect(await shown()).toMatchObject([{ data: { taskIds: ['c'] } }]);
});
