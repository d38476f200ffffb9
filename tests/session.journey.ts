import type { BrowserContext, Locator, Page } from '@playwright/test';

import { watchCalls } from './support/calls';
import { openOwnPictures, openWorkbench } from './support/creation';
import type { Device } from './support/device';
import { button, codeField } from './support/find';
import { expect, journey } from './support/journey';
import { photo } from './support/photo';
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
  'who signs out as the network breaks off hears of no expired session',
  async ({ page, device, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/settings');
    const route = 'POST /auth/sign-out';
    await backend.failNext(route, { delay: 1500, loseAnswer: true });
    await signOut(page);
    await expect.poll(() => backend.calls(route)).toHaveLength(1);
    await device.goOffline();
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();
    await device.goOnline();
    await expect(button(page, 'Edit profile')).toBeHidden();
    await expect(page).toHaveURL('/settings');
  },
);

journey(
  'whose sign-out has failed is still told when the session expires later',
  async ({ page, device, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/settings');
    await expect(button(page, 'Edit profile')).toBeVisible();
    await device.goOffline();
    await signOut(page);
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();
    const session = page.waitForResponse(/get-session/);
    await device.goOnline();
    await session;
    await pastDoubleTap(page);

    await device.goOffline();
    await backend.reset();
    backend.expectRefusal('GET /*');
    await device.goOnline();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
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
  'who opens the own page after the end of the session reads why Home opens',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    const calm = watchCalls(page);
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
    await page.reload();
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
    // A call of the start that is refused would tell the app before the tap does.
    await calm();
    await context.clearCookies();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await expect(page).toHaveURL('/');
  },
);

async function choosePhoto(page: Page, openPicker: () => Promise<void>): Promise<void> {
  const choosing = page.waitForEvent('filechooser');
  await openPicker();
  const chooser = await choosing;
  await page.context().clearCookies();
  await chooser.setFiles(await photo('a.jpg'));
}

async function rename(page: Page, label: string): Promise<void> {
  await button(page, new RegExp(`^${label}: `)).click();
  await page.getByRole('textbox', { name: label }).fill('By the pond');
  await page.context().clearCookies();
  await page.keyboard.press('Enter');
}

type Gift = {
  route: string;
  /** To where it can be given. */
  open: (page: Page) => Promise<unknown>;
  /** Ends the session right before it is sent. */
  give: (page: Page) => Promise<void>;
  arrived: (page: Page) => Locator;
};

const avatar: Gift = {
  route: 'POST /gallery/avatar',
  open: (page) => page.goto('/settings/profile-edit/avatar'),
  give: (page) => choosePhoto(page, () => button(page, 'Upload your own photo').click()),
  arrived: (page) => page.getByText('Avatar updated'),
};

const templatePicture: Gift = {
  route: 'POST /gallery/uploads',
  open: async (page) => {
    await page.goto('/gallery/template/prompt-midcentury');
    await button(page, /^Photo：/).click();
    await button(page, 'Upload Photo picture').click();
  },
  give: (page) => choosePhoto(page, () => button(page, 'Choose from Library').click()),
  arrived: (page) => button(page, /^Photo：Image chosen/),
};

const gifts: Record<string, Gift> = {
  'an avatar': avatar,
  'a banner': {
    route: 'POST /gallery/banner',
    open: (page) => page.goto('/settings/profile-edit/banner'),
    give: (page) => choosePhoto(page, () => button(page, 'Choose a banner photo').click()),
    arrived: (page) => page.getByText('Banner updated'),
  },
  'a picture for a template': templatePicture,
  'a picture for a template above a design': {
    route: 'POST /gallery/uploads',
    open: async (page) => {
      const rail = await openOwnPictures(page);
      await rail.getByRole('button').nth(1).click();
      await page.getByRole('tab', { name: 'Templates' }).click();
      await button(page, 'Send a postcard').click();
    },
    give: (page) => choosePhoto(page, () => button(page, /^Add image: /).click()),
    arrived: (page) => button(page, /^Remove image: /),
  },
  'a photo of a product': {
    route: 'POST /upload',
    open: (page) => page.goto('/products/linxi-tee'),
    give: (page) => choosePhoto(page, () => button(page, 'Add').first().click()),
    arrived: (page) => page.getByText('1 image added'),
  },
  'a picture for a design': {
    route: 'POST /user-assets',
    open: async (page) => {
      await openWorkbench(page);
      await button(page, 'Upload artwork').click();
    },
    give: async (page) => {
      const photos = button(page, /^Select album picture/);
      await expect(photos.nth(1)).toBeVisible();
      await page.context().clearCookies();
      await photos.nth(1).click();
    },
    arrived: (page) => page.getByTestId('product-pattern-delete'),
  },
  'a post': {
    route: 'POST /gallery/posts',
    open: (page) => page.goto('/gallery/post/new?communityId=pets'),
    give: async (page) => {
      await page.getByRole('textbox').fill('The moss has grown');
      await page.context().clearCookies();
      await page.getByTestId('post-publish-action').click();
    },
    arrived: (page) => page.getByText('Post published'),
  },
  'the name of a product': {
    route: 'PATCH /beta-products/:id',
    open: async (page) => {
      await page.goto('/product/linxi-tee');
      await button(page, 'Share').click();
    },
    give: (page) => rename(page, 'Product name'),
    arrived: (page) => button(page, 'Product name: By the pond'),
  },
  'the name of a collection': {
    route: 'PATCH /cart/share-collections/:id',
    open: async (page) => {
      await page.goto('/cart');
      await button(page, 'Manage').click();
      await page.getByTestId('cart-item').first().getByRole('checkbox').click();
      await button(page, /^Share \(/).click();
    },
    give: (page) => rename(page, 'Collection title'),
    arrived: (page) => button(page, 'Collection title: By the pond'),
  },
};

for (const [name, { route, open, give, arrived }] of Object.entries(gifts)) {
  journey(
    `${name} that meets the end of the session arrives once its owner has signed in`,
    async ({ page, device, backend, signedInAs }) => {
      backend.expectRefusal('* /*');
      await signedInAs('linxi');
      await device.set('photos.read', 'all');
      await open(page);
      await give(page);
      await expect(page.getByText('Session expired, please log in again')).toBeVisible();
      await signIn(page, backend);
      await expect.poll(() => backend.calls(route)).toHaveLength(2);
      await expect(arrived(page)).toBeVisible();
    },
  );
}

journey(
  'a photo that meets the end of the session does not become the avatar of the next person',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    await avatar.open(page);
    await avatar.give(page);
    await signIn(page, backend, '13900000000');
    await expect(button(page, 'Upload your own photo')).toBeEnabled();
    await expect(page.getByText('Avatar upload failed')).toBeHidden();
    expect(await backend.calls(avatar.route)).toHaveLength(1);
  },
);

journey(
  'a photo that waits for sign-in is sent once its owner has signed in somewhere else',
  async ({ page, device, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    await avatar.open(page);
    await avatar.give(page);
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await button(page, 'More').last().click();
    await button(page, 'Report').click();
    await expect(page.getByText('Sign in to create, share and shop')).toBeVisible();
    await signIn(page, backend);
    await expect(avatar.arrived(page)).toBeVisible();
    await expect(page.getByText('Choose a reason')).toBeVisible();
  },
);

journey(
  'a photo that waits for sign-in is not lost without a word when nobody can read the new session',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    await avatar.open(page);
    await avatar.give(page);
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await backend.failNext('GET /auth/get-session', { status: 500, times: 10 });
    await signIn(page, backend);
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();
  },
);

journey(
  'who would rather not sign in for a photo can choose another one',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    await templatePicture.open(page);
    await templatePicture.give(page);
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await expect(page.getByTestId('prompt-input-upload-spinner-photo')).toHaveCount(1);
    await page.goBack();
    await expect(page.getByTestId('prompt-input-upload-spinner-photo')).toHaveCount(0);
    await expect(button(page, /^Photo：/)).toBeEnabled();
    await expect(page.getByText("The image wasn't uploaded")).toBeHidden();
    expect(await backend.calls(templatePicture.route)).toHaveLength(1);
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
  'whose session has ended over a design is offered templates, and signs in for the own pictures',
  async ({ page, backend, context, device, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await endSession(context, device);
    await page.getByRole('tab', { name: 'Templates' }).click();
    await expect(button(page, 'Send a postcard')).toBeVisible();
    await page.getByRole('tab', { name: 'Images' }).click();
    await button(page, 'Reload material library').click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(rail.getByRole('button').nth(1)).toBeVisible();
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
  'a notice about another order, which comes during sign-in, leaves the first one below',
  async ({ page, context, device, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await device.set('push.keys', { appKey: 'key', appSecret: 'secret' });
    await device.set('notifications.permission', 'granted');
    await signedInAs('linxi');
    await page.goto('/orders/order-1');
    const unpaid = page.getByRole('heading', { name: 'Unpaid' });
    await expect(unpaid).toBeVisible();
    await endSession(context, device);
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    const extra = JSON.stringify({ url: '/orders/order-2' });
    await device.emit('push.onNotificationOpened', { title: 'Parvelo', extra });
    await signIn(page, backend);
    await expect(page).toHaveURL('/orders/order-2');
    await pastDoubleTap(page);
    await button(page, 'Back').last().click();
    await expect(page).toHaveURL('/orders/order-1');
    await expect(unpaid).toBeVisible();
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
    await open('Agree and Sign In');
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
    await page.getByRole('button', { name: 'Agree and Sign In', exact: true }).click();
    await expect(page).toHaveURL('/gallery/author/shuyao');
  },
);
