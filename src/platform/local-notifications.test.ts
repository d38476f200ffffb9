/*
 * Checks that posting, replacing and dismissing under one identifier work back to back, with no
 * pause between the calls.
 */
import { getPresentedNotificationsAsync } from 'expo-notifications';

import {
  dismissNotification,
  keepNotificationsQuiet,
  postNotification,
} from './local-notifications';

const post = (title: string) =>
  postNotification({ identifier: 'one', channelId: 'quiet', title, body: '', data: {} });
const titles = async () =>
  (await getPresentedNotificationsAsync()).map(({ request }) => request.content.title);

test('a notification can be replaced and dismissed as soon as it was posted', async () => {
  // Its handler tells postNotification that a notification is shown; untold, each post would wait
  // out its time limit.
  keepNotificationsQuiet();
  await post('Generating');
  await post('Done');
  expect(await titles()).toEqual(['Done']);
  await dismissNotification('one');
  expect(await titles()).toEqual([]);
});
