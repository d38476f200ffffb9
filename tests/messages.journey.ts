import type { Page } from '@playwright/test';

import type { Device } from './support/device';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn, signOut } from './support/sign-in';
import { pastDoubleTap } from './support/touch';

const KEYS = { appKey: 'key', appSecret: 'secret' };

const toggle = (page: Page, name: string) => page.getByRole('switch', { name });
const unreadDots = (page: Page) => page.getByTestId('inbox-all').getByTestId('unread-dot');
/** What a screen reader calls unread. */
const toldUnread = (page: Page) => page.getByTestId('inbox-all').locator('[aria-valuetext=Unread]');

type Message = { id: string; link: string | null; title: string };

/** The newest message whose link begins so. */
async function messageAbout(page: Page, path: string): Promise<Message> {
  const headers = { 'Accept-Language': 'en' };
  const answer = await page.request.get('/api/inbox?limit=50', { headers });
  const { data } = await answer.json();
  return data.messages.find(({ link }: Message) => link?.startsWith(path));
}

const unreadCount = async (page: Page): Promise<number> =>
  (await (await page.request.get('/api/inbox/unread-count?tab=all')).json()).data;

/** As the server sends it: the app's own fields travel as a text. */
const notice = ({ id, link }: Message) => ({
  title: 'Parvelo',
  extra: JSON.stringify({ inboxMessageId: id, url: link }),
});

async function allowNotices(device: Device): Promise<void> {
  await device.set('push.keys', KEYS);
  await device.set('notifications.permission', 'granted');
}

/** The phone starts the app for a tap that nobody has heard yet. */
async function startByTap(page: Page, payload: object): Promise<void> {
  // Anything else in place of the app.
  await page.goto('/pictures/art/koi/1/30x30.jpg');
  await page.evaluate((tap) => {
    const state = JSON.parse(sessionStorage.getItem('parvelo.device') ?? '{}');
    state.waiting = [{ name: 'push.onNotificationOpened', payload: tap }];
    sessionStorage.setItem('parvelo.device', JSON.stringify(state));
  }, payload);
  await page.goto('/');
}

const accountOfPhone = (page: Page) =>
  page.evaluate(() => {
    const { settings } = JSON.parse(sessionStorage.getItem('parvelo.device') ?? '{}');
    return settings['push.account'];
  });

for (const path of ['/orders/', '/after-sales/', '/earnings/withdrawals/']) {
  journey(
    `a notice opens ${path}, with the app closed and open`,
    async ({ page, device, signedInAs }) => {
      await allowNotices(device);
      await signedInAs('linxi');
      const message = await messageAbout(page, path);
      await startByTap(page, notice(message));
      await expect(page).toHaveURL(new RegExp(`${message.link}$`));
      await page.goBack();
      await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
      await device.emit('push.onNotificationOpened', notice(message));
      await expect(page).toHaveURL(new RegExp(`${message.link}$`));
    },
  );
}

journey('a refund that is open already comes forward', async ({ page, device, signedInAs }) => {
  await allowNotices(device);
  await signedInAs('linxi');
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Messages' })).toContainText(/\d/);
  const refund = await messageAbout(page, '/after-sales/');
  const order = await messageAbout(page, '/orders/');
  for (const message of [refund, refund, order, refund]) {
    await device.emit('push.onNotificationOpened', notice(message));
    await expect(page).toHaveURL(new RegExp(`${message.link}$`));
  }
  await button(page, 'Back').click();
  await expect(page).toHaveURL(new RegExp(`${order.link}$`));
  await pastDoubleTap(page);
  await button(page, 'Back').click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});

journey(
  'a work opens once, though the server and the app both tell of it',
  async ({ page, device, backend, signedInAs }) => {
    await backend.seed({
      galleryWorks: { works: [{ id: 'own', author: 'linxi', title: 'Moon cat' }] },
    });
    await allowNotices(device);
    await signedInAs('linxi');
    const data = { kind: 'gallery-generation', workId: 'own' };
    await device.set('notifications.shown', [{ identifier: 'made', data }]);
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Messages' })).toContainText(/\d/);
    await device.emit('push.onNotificationOpened', { extra: '{"url":"/work/own"}' });
    await expect(page).toHaveURL(/\/gallery\/work\/own$/);
    await pastDoubleTap(page);
    await device.emit('notifications.tap', 'made');
    await pastDoubleTap(page);
    await button(page, 'Back').click();
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  },
);

journey(
  'a notice that leads to a tab asks before it takes away what was written',
  async ({ page, device, signedInAs }) => {
    await allowNotices(device);
    await signedInAs('linxi');
    await page.goto('/settings/profile-edit/description');
    const field = page.getByRole('textbox');
    await field.fill('Half written');
    const tap = () => device.emit('push.onNotificationOpened', { extra: '{"url":"/me/tasks"}' });
    await tap();
    await button(page, 'Keep writing').click();
    await expect(field).toHaveValue('Half written');
    await expect(button(page, 'Keep writing')).toHaveCount(0);
    await tap();
    await button(page, 'Leave').click();
    await expect(page.getByRole('tab', { name: 'Me', selected: true })).toBeVisible();
    await expect(field).toHaveCount(0);
  },
);

journey(
  'a notice counts as read once it was opened, and a foreign link leads to the messages',
  async ({ page, device, signedInAs }) => {
    await allowNotices(device);
    await signedInAs('linxi');
    await page.goto('/');
    const before = await unreadCount(page);
    const badge = page.getByRole('tab', { name: 'Messages' });
    await expect(badge).toContainText(String(before));
    const { id } = await messageAbout(page, '/orders/');
    const link = 'https://parvelo.example/orders/order-1';
    await device.emit('push.onNotificationOpened', notice({ id, link, title: '' }));
    await expect(page).toHaveURL(/\/messages$/);
    await expect(badge).toContainText(String(before - 1));
    await expect(unreadDots(page)).toHaveCount(before - 1);
  },
);

journey(
  'a notice of a comment leads to it, though its post was just read',
  async ({ page, device, backend, signedInAs }) => {
    const post = { id: 'note', author: 'linxi', content: 'Which margin do you leave?' };
    await backend.seed({ galleryPosts: { posts: [post] } });
    await allowNotices(device);
    await signedInAs('linxi');
    await page.goto('/gallery/post/note');
    await expect(page.getByText('No comments yet')).toBeVisible();
    await button(page, 'Back').click();
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();

    const headers = { cookie: await backend.sessionCookie('shuyao') };
    const body = JSON.stringify({ content: 'Two fingers wide' });
    await fetch(`${backend.origin}/api/gallery/posts/note/comments`, {
      method: 'POST',
      headers,
      body,
    });
    await device.emit('push.onNotificationOpened', notice(await messageAbout(page, '/post/note')));
    await expect(page.getByText('Two fingers wide')).toBeVisible();
  },
);

journey(
  'messages are read by a tap or all at once, and stay unread when the server refuses',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/messages');
    const count = await unreadCount(page);
    await expect(unreadDots(page)).toHaveCount(count);
    await expect(toldUnread(page)).toHaveCount(count);

    await backend.failNext('POST /inbox/read', 503);
    await button(page, 'Mark all as read').click();
    await expect(page.getByText('Operation failed, please try again later')).toBeVisible();
    await expect(unreadDots(page)).toHaveCount(count);

    const { link, title } = await messageAbout(page, '/orders/');
    const row = page.getByTestId('inbox-all').getByRole('button', { name: title }).first();
    // The second tap of a double one opens nothing more.
    await row.dblclick();
    await expect(page).toHaveURL(new RegExp(`${link}$`));
    await page.goBack();
    await expect(unreadDots(page)).toHaveCount(count - 1);

    await button(page, 'Mark all as read').click();
    await expect(unreadDots(page)).toHaveCount(0);
    await expect(toldUnread(page)).toHaveCount(0);
    await expect(button(page, 'Mark all as read')).toBeDisabled();
    await expect.poll(() => unreadCount(page)).toBe(0);
  },
);

journey.describe(() => {
  journey.use({ provoked: true });
  journey(
    'somebody who has left gets no notices on this phone, though the push service was out of reach',
    async ({ page, device, backend, signedInAs }) => {
      await allowNotices(device);
      await signedInAs('linxi');
      await page.goto('/settings');
      await expect.poll(() => accountOfPhone(page)).toBeTruthy();
      const linxi = await accountOfPhone(page);

      // What is asked for right before the sign-out may arrive after it.
      backend.expectRefusal('GET /*');
      await device.set('push.answers', { unbindAccount: { code: null, delayMs: 300 } });
      await signOut(page);
      await expect.poll(() => device.calls('push.unbindAccount')).toHaveLength(1);
      await page.waitForTimeout(500);
      expect(await accountOfPhone(page)).toBe(linxi);
      await device.set('push.answers', {});
      await device.toBackground();
      await device.toForeground();
      await expect.poll(() => accountOfPhone(page)).toBeNull();

      await page.goto('/messages');
      await signIn(page, backend, '13900000000');
      await expect.poll(() => accountOfPhone(page)).toBeTruthy();
      expect(await accountOfPhone(page)).not.toBe(linxi);
    },
  );
});

journey(
  'switches for notices go back when they could not be saved, and hide while nobody knows them',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings/notifications');
    await backend.failNext('POST /push/preferences', 503);
    await toggle(page, 'Interaction').click();
    await expect(page.getByText("Couldn't save this setting")).toBeVisible();
    await expect(toggle(page, 'Interaction')).toBeChecked();

    await toggle(page, 'Service').click();
    await button(page, 'Turn off').click();
    await expect(toggle(page, 'Service')).not.toBeChecked();
    await device.set('push.answers', { unbindDeviceTag: { code: null } });
    await toggle(page, 'Campaign').click();
    await expect(toggle(page, 'Campaign')).toBeChecked();
    await device.set('push.answers', {});
    await toggle(page, 'Campaign').click();
    await page.reload();
    await expect(toggle(page, 'Service')).not.toBeChecked();
    await expect(toggle(page, 'Campaign')).not.toBeChecked();

    await device.goOffline();
    await page.reload();
    await expect(button(page, 'Try again')).toBeVisible();
    await expect(page.getByRole('switch')).toHaveCount(0);
  },
);

journey('a guest can silence campaigns after an offline start', async ({ page, device }) => {
  await page.goto('/settings/notifications');
  await toggle(page, 'Campaign').click();
  await device.goOffline();
  await page.reload();
  await expect(toggle(page, 'Campaign')).not.toBeChecked();
  await expect(page.getByRole('switch')).toHaveCount(1);
});
