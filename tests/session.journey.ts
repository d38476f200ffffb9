import type { BrowserContext, Page } from '@playwright/test';

import { openWorkbench } from './support/creation';
import type { Device } from './support/device';
import { button, codeField } from './support/find';
import { expect, journey } from './support/journey';
import { signIn, signOut } from './support/sign-in';
import { pastDoubleTap } from './support/touch';

/** A tap counts once the app knows who is signed in. */
const openProfile = (page: Page) =>
  expect(async () => {
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile', { timeout: 1000 });
  }).toPass();

journey(
  'a session survives restarts, also without a network',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);

    await device.goOffline();
    await page.goto('/');
    await page.getByRole('tab', { name: 'Messages' }).click();
    await expect(page).toHaveURL('/messages');

    await device.goOnline();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile');
  },
);

journey(
  'who was offline while the server ended the session is told so',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);

    await device.goOffline();
    await backend.reset();
    backend.expectRefusal('GET /*');
    await device.goOnline();
    await expect(page).toHaveURL('/login?reason=expired');
  },
);

journey(
  'who signs out on purpose, after a moment offline, hears of no expired session',
  async ({ page, device, backend, signedInAs }) => {
    // What is open is read once more, for nobody.
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);
    await device.goOffline();
    await page.waitForFunction(() => !navigator.onLine);
    await device.goOnline();
    await button(page, 'Settings').click();
    await backend.loseNextAnswer('POST /auth/sign-out');
    await signOut(page);
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
    await expect(page).toHaveURL('/');
  },
);

journey(
  'whose session has ended learns it from the next action, and is a guest from then on',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('PUT /gallery/posts/:id/like');
    await signedInAs('linxi');
    await page.goto('/discover');
    await page.getByRole('tab', { name: 'Community' }).click();
    const like = page.getByRole('button', { name: 'Like', exact: true }).first();
    await expect(like).toBeVisible();

    await context.clearCookies();
    const session = page.waitForResponse(/get-session/);
    await like.click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    // Until it has come, the app takes her for signed in.
    await session;
    await page.getByRole('button', { name: 'Close' }).click();
    await like.click();
    await expect(page.getByText('Sign in to create, share and shop')).toBeVisible();
    expect(await backend.calls('PUT /gallery/posts/:id/like')).toHaveLength(1);
  },
);

journey(
  'who opens a page when the session has ended signs in, and is there',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/settings');
    await expect(button(page, 'Edit profile')).toBeVisible();
    await context.clearCookies();
    await button(page, 'Edit profile').click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(button(page, 'Nickname, 林溪')).toBeVisible();
  },
);

journey(
  'what was being written about a product is there after signing in anew, and for nobody else',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('* /beta-products/*');
    await signedInAs('linxi');
    await page.goto('/products/linxi-tee');
    await button(page, /^Description/).click();
    const text = page.getByRole('dialog').getByRole('textbox');
    await text.fill('Printed by hand');
    await context.clearCookies();
    await button(page, 'Save').click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await expect(page.getByText('Please sign in first')).toHaveCount(0);
    await signIn(page, backend);
    await expect(text).toHaveValue('Printed by hand');
    await context.clearCookies();
    await button(page, 'Save').click();
    await signIn(page, backend, '13900000000');
    await expect(page).toHaveURL('/products/linxi-tee');
    await expect(page.getByText('Loading failed')).toBeVisible();
    await expect(text).toHaveCount(0);
  },
);

journey(
  'who chooses a photo when the session has ended signs in, and chooses it again',
  async ({ page, context, device, backend, signedInAs }) => {
    backend.expectRefusal('POST /user-assets');
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await openWorkbench(page);
    await button(page, 'Upload artwork').click();
    const sheet = page.getByTestId('creation-asset-library-sheet');
    const photo = sheet.getByRole('button', { name: /^Select album picture/ }).nth(1);
    await expect(photo).toBeVisible();
    await context.clearCookies();
    await photo.click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await button(page, 'Upload artwork').click();
    await photo.click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);

journey(
  'once the server has ended a session, its lists are gone',
  async ({ page, context, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/follows');
    const people = page.getByRole('button', { name: /^(Follow|Following) / });
    await expect(people.first()).toBeVisible();

    await device.toBackground();
    await context.clearCookies();
    await device.toForeground();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByTestId('follow-list-screen')).toBeVisible();
    await expect(people).toHaveCount(0);
  },
);

/** The server has ended the session, and the app learns it on coming back. */
async function endSession(context: BrowserContext, device: Device): Promise<void> {
  await device.toBackground();
  await context.clearCookies();
  await device.toForeground();
}

journey(
  'a sign-out that is answered late leaves the next person signed in',
  async ({ page, backend, context, device, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('shuyao');
    await page.goto('/');
    await openProfile(page);
    await button(page, 'Settings').click();
    const answer = await backend.holdNext('POST /auth/sign-out');
    await signOut(page);
    await expect(button(page.getByTestId('settings-screen'), 'Sign Out')).toBeDisabled();

    await endSession(context, device);
    await expect(button(page, 'Edit profile')).toBeHidden();
    await button(page, 'Back').click();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await signIn(page, backend);
    await expect(page.getByText('林溪')).toBeVisible();
    await answer();
    await pastDoubleTap(page);
    await page.reload();
    await expect(page.getByText('林溪')).toBeVisible();
  },
);

journey(
  'who would rather not sign in again is asked once, and then Home',
  async ({ page, backend, context, device, signedInAs }) => {
    backend.expectRefusal('GET /*');
    backend.expectRefusal('POST /inbox/*');
    const messages = page.getByRole('tab', { name: 'Messages' });
    for (const end of [
      () => endSession(context, device),
      async () => {
        await context.clearCookies();
        const answer = await backend.holdNext('GET /auth/get-session');
        await page.getByRole('button', { name: 'Mark all as read' }).click();
        return answer;
      },
    ]) {
      await signedInAs('linxi');
      await page.goto('/');
      await expect(messages).toContainText(/\d/);
      await messages.click();
      await expect(page.getByTestId('inbox-all').getByRole('button').first()).toBeVisible();
      const answer = await end();
      await expect(page.getByText('Session expired, please log in again')).toBeVisible();
      await page.goBack();
      if (answer) {
        // On a slow network, the app takes her for signed in a while longer.
        await page.waitForTimeout(1000);
        await answer();
      }
      await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
      await expect(page).toHaveURL('/');
    }
  },
);

journey(
  'what was being written is there after signing in anew',
  async ({ page, backend, context, device, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/gallery/post/new');
    const text = page.getByRole('textbox');
    await text.fill('The moss has grown');
    await endSession(context, device);
    await signIn(page, backend);
    await expect(page).toHaveURL('/gallery/post/new');
    await expect(text).toHaveValue('The moss has grown');
  },
);

journey(
  'a notice about an order leads a guest there by way of sign-in',
  async ({ page, backend, device }) => {
    // The order is asked for before the screen gives way to sign-in.
    backend.expectRefusal('GET /orders/*');
    await device.set('push.keys', { appKey: 'key', appSecret: 'secret' });
    await device.set('notifications.permission', 'granted');
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
    const extra = JSON.stringify({ url: '/orders/logistics/order-1' });
    await device.emit('push.onNotificationOpened', { title: 'Parvelo', extra });
    await signIn(page, backend);
    await expect(page).toHaveURL('/orders/logistics/order-1');
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  },
);

journey(
  'a notice that comes during sign-in waits for its end',
  async ({ page, backend, device }) => {
    backend.expectRefusal('GET /*');
    await device.set('push.keys', { appKey: 'key', appSecret: 'secret' });
    await device.set('notifications.permission', 'granted');
    await page.goto('/sms-login');
    const number = page.getByRole('textbox', { name: 'Enter your phone number' });
    await number.fill('13800138000');
    const extra = JSON.stringify({ url: '/orders/logistics/order-1' });
    await device.emit('push.onNotificationOpened', { title: 'Parvelo', extra });
    await page.waitForTimeout(1000);
    await expect(number).toHaveValue('138 0013 8000');
    await page.getByRole('button', { name: 'Get code' }).click();
    await page.getByRole('button', { name: 'Agree and continue' }).click();
    await expect(codeField(page)).toBeFocused();
    await codeField(page).fill(await backend.codeFor('13800138000'));
    await expect(page).toHaveURL('/orders/logistics/order-1');
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  },
);

journey(
  'who signs in above sign-in, where a link has led, does not come back to it',
  async ({ page, device }) => {
    const open = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
    await page.goto('/login?redirect=/profile');
    await expect(page.getByRole('button', { name: 'Sign in with phone' })).toBeEnabled();
    const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await open('More');
    await open('Report');
    await open('Sign in with phone');
    await open('Sign in');
    await expect(page.getByText('Choose a reason')).toBeVisible();
    await open('Back');
    await expect(page).toHaveURL(/\/product\/koi-tee/);
    await pastDoubleTap(page);
    await open('Back');
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  },
);

journey(
  'who signs in again comes back to the page in front, not to one below',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    backend.expectRefusal('POST /gallery/follows');
    await signedInAs('linxi');
    await page.goto('/gallery/follows');
    await page.getByRole('button', { name: "View 舒遥's profile" }).click();
    await expect(page.getByRole('heading', { name: '舒遥' })).toBeVisible();
    await context.clearCookies();
    await page.getByRole('button', { name: 'Follow 舒遥' }).last().click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await page.getByRole('button', { name: 'Sign in with phone' }).click();
    await page.getByRole('button', { name: 'Sign in', exact: true }).click();
    await expect(page).toHaveURL('/gallery/author/shuyao');
  },
);
