import type { Page } from '@playwright/test';

import { placePhoto } from './support/creation';
import type { Device } from './support/device';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import { pastDoubleTap } from './support/touch';

const guide = (page: Page) => page.getByTestId('spotlight-mask');
const popup = (page: Page, name: string) => page.getByRole('alert', { name });
const invitation = (page: Page) => popup(page, 'Invitation to create your first product');
const popups = (page: Page) => page.getByTestId('creator-growth-popup-panel');
const reminder = (page: Page) => page.getByTestId('profile-reminder-go');

const GROWTH = 'GET /creator-growth';
const ANSWER = 'POST /creator-growth/popup-events/:id/acknowledge';
const ONBOARDING = 'GET /user/onboarding';

/** Opens another screen over the present one, as a tap on a notice does. */
const openAbove = (device: Device, path: string) =>
  device.emit('wechat.onLaunchFromWeChat', { extInfo: JSON.stringify({ v: 1, path }) });

/** Where a guide points at, from which it takes no presses. */
async function tapThroughHole(page: Page): Promise<void> {
  await pastDoubleTap(page);
  const hole = (await page.getByTestId('spotlight-ring').boundingBox())!;
  await page.mouse.click(hole.x + hole.width / 2, hole.y + hole.height / 2);
}

journey(
  'a newcomer signs up, is shown the way to a first product, and gets a reward for it',
  async ({ page, backend, device, touch }) => {
    await backend.seed({ onboarding: { newcomers: true } });
    await device.set('photos.read', 'all');
    await page.goto('/');
    const login = button(page, 'Sign in with phone');
    // A tap counts once the app knows that nobody is signed in.
    await expect(async () => {
      if (!(await login.isVisible()))
        await page.getByRole('tab', { name: 'Me', exact: true }).click({ timeout: 1000 });
      await expect(login).toBeVisible({ timeout: 3000 });
    }).toPass();
    await signIn(page, backend, '13900000000');
    await page.getByRole('tab', { name: 'Home' }).click();
    await expect(invitation(page)).toBeVisible();
    await expect(page.getByRole('tab', { name: 'Home' })).toHaveCount(0);
    await button(page, 'Start creating').click();
    await page.getByTestId('creation-choice-customize-product').click();

    await expect(page.getByText('Tap here and choose an image to print')).toBeVisible();
    // All but the button that the guide points at is out of reach.
    await page.getByRole('radio', { name: 'Hoodie' }).click({ force: true });
    await expect(page.getByRole('radio', { name: 'T-shirt' })).toBeChecked();
    await tapThroughHole(page);
    const library = page.getByTestId('creation-asset-library-sheet');
    await expect(library).toBeVisible();
    await expect(guide(page)).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(page.getByText('Tap here and choose an image to print')).toBeVisible();
    await placePhoto(page);

    await expect(page.getByText('Find the right spot')).toBeVisible();
    const { x, y } = (await page.getByTestId('product-pattern-delete').boundingBox())!;
    await touch.drag({ x: x - 20, y: y + 70 }, { x: x - 60, y: y + 90 });
    await expect(guide(page)).toHaveCount(0);
    await button(page, 'Two-sided').click();
    await expect(page.getByText('Tap to turn to the other side')).toBeVisible();
    await tapThroughHole(page);
    await expect(button(page, 'Back')).toHaveAttribute('aria-selected', 'true');
    await expect(guide(page)).toHaveCount(0);
    await button(page, 'Front').click();
    await button(page, 'Single-sided').click();
    await button(page, 'Next').click();
    await expect(page.getByText('Name and colors')).toBeVisible();
    await button(page, 'Skip this guide').click();
    await expect(guide(page)).toHaveCount(0);
    const create = button(page, 'Create the product');
    await expect(create).toBeEnabled({ timeout: 90_000 });
    await create.click();

    // Eleven pictures are drawn and go up first.
    const gift = popup(page, 'Gift for your first product');
    await expect(gift).toBeVisible({ timeout: 90_000 });
    await button(page, 'Use').click();
    await expect(popups(page)).toHaveCount(0);
    await expect(page).toHaveURL(/\/product\/mockup\/made-1/);
    await expect(page.getByText('Buy now')).toBeVisible();
    // What the pop-ups have promised.
    await expect(page.getByTestId('product-sheet')).toContainText('¥62');

    // Elsewhere, too, the guides count as seen.
    const seen = async () => (await (await page.request.get('/api/user/onboarding')).json()).data;
    const guides = ['qd-upload', 'qd-adjust', 'qd-print-side', 'qd-pick-color'];
    expect((await seen()).completedGuides).toEqual(guides);
    await page.goto('/');
    await expect(reminder(page)).toBeVisible();
    await reminder(page).click();
    await expect(page).toHaveURL('/settings/profile-edit');
    expect((await seen()).profileReminderSeenAt).toEqual(expect.any(String));
  },
);

journey(
  'a guide stays with its screen, and never comes back once it was seen',
  async ({ page, backend, device, signedInAs }) => {
    await backend.seed({ creatorProgramme: { of: { newcomer: { popups: [] } } } });
    await signedInAs('newcomer');
    await device.set('photos.read', 'all');
    await page.goto('/');
    await page.getByTestId('home-tool-card-quick-design').click();
    await expect(guide(page)).toBeVisible();

    await device.toBackground();
    await expect(guide(page)).toHaveCount(0);
    await device.toForeground();
    await expect(guide(page)).toBeVisible();

    await openAbove(device, '/product/koi-tee');
    await expect(page).toHaveURL(/koi-tee/);
    await expect(guide(page)).toHaveCount(0);
    await page.goBack();
    await expect(guide(page)).toBeVisible();

    // Led away from the pictures before one was chosen, the user has not seen the guide's end.
    await tapThroughHole(page);
    await expect(page.getByTestId('creation-asset-library-sheet')).toBeVisible();
    await openAbove(device, '/product/hills-hoodie');
    await expect(page).toHaveURL(/hills-hoodie/);
    await page.goBack();
    await expect(guide(page)).toBeVisible();

    // What was seen on this phone never comes back on it, even if the server does not hear of it.
    await backend.failNext('PATCH /user/onboarding', 503);
    await button(page, 'Skip this guide').click();
    await expect(guide(page)).toHaveCount(0);
    await page.reload();
    await expect(button(page, 'Upload artwork')).toBeVisible();
    await page.waitForTimeout(1500);
    await expect(guide(page)).toHaveCount(0);
  },
);

journey(
  'nobody is kept behind a pop-up, whatever the server does',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('newcomer');
    const close = () => button(page, 'Close invitation');
    await page.goto('/');
    await backend.failNext(ANSWER, 503);
    await close().dblclick();
    await expect(close()).toBeEnabled();
    expect(await backend.calls(ANSWER)).toHaveLength(1);
    await backend.failNext(ANSWER, 503);
    await close().click();
    await expect(popups(page)).toHaveCount(0);
    await expect(reminder(page)).toBeVisible();

    // It was never answered, so the next start brings it back.
    await page.reload();
    await expect(invitation(page)).toBeVisible();
    const release = await backend.holdNext(ANSWER);
    await page.keyboard.press('Escape');
    // Before the call itself is given up, which takes 20 seconds.
    await expect(popups(page)).toHaveCount(0, { timeout: 15_000 });
    await release();

    await page.reload();
    await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
    await expect.poll(async () => (await backend.calls(GROWTH)).length).toBeGreaterThan(4);
    await expect(popups(page)).toHaveCount(0);
  },
);

journey(
  'an invitation that was taken up does not come back, however slow the network is',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('newcomer');
    await page.goto('/');
    const release = await backend.holdNext(ANSWER);
    await button(page, 'Start creating').click();
    await expect(page.getByTestId('creation-chooser-sheet')).toBeVisible({ timeout: 15_000 });
    await page.keyboard.press('Escape');
    await expect(reminder(page)).toBeVisible();
    await expect(popups(page)).toHaveCount(0);
    await release();
  },
);

journey(
  'an answer counts though the word of it was lost, and without a network a pop-up says so',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('newcomer');
    await page.goto('/');
    await expect(invitation(page)).toBeVisible();
    await device.goOffline();
    await button(page, 'Start creating').click();
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();
    await expect(invitation(page)).toBeVisible();
    await device.goOnline();
    await backend.failNext(ANSWER, { status: 200, code: 'CLOSED' });
    await button(page, 'Start creating').click();
    await expect.poll(async () => (await backend.calls(ANSWER)).length).toBe(1);
    await expect(button(page, 'Start creating')).toBeEnabled();
    await backend.loseNextAnswer(ANSWER);
    await button(page, 'Start creating').click();
    await expect(page.getByTestId('creation-chooser-sheet')).toBeVisible();
    await expect(popups(page)).toHaveCount(0);
  },
);

journey(
  'pop-ups and reminders wait until nothing else is open',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('newcomer');
    const release = await backend.holdNext(GROWTH);
    await page.goto('/?modal=beta-invitation');
    await expect(button(page, 'Count me in')).toBeVisible();
    const arrival = page.waitForResponse(/creator-growth$/);
    await release();
    await arrival;
    await page.waitForTimeout(2000);
    await expect(popups(page)).toHaveCount(0);
    await expect(reminder(page)).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(invitation(page)).toBeVisible();

    await button(page, 'Start creating').click();
    await expect(page.getByTestId('creation-chooser-sheet')).toBeVisible();
    await page.waitForTimeout(2000);
    await expect(reminder(page)).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(reminder(page)).toBeVisible();
  },
);

journey('one reminder serves both tabs that can show it', async ({ page, backend, signedInAs }) => {
  await backend.seed({ onboarding: { of: { linxi: { profileReminderSeenAt: null } } } });
  await signedInAs('linxi');
  await page.goto('/profile');
  await reminder(page).click();
  await expect(page).toHaveURL('/settings/profile-edit');
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await page.waitForTimeout(2000);
  await expect(reminder(page)).toHaveCount(0);
});

for (const [what, failure] of [
  ['fail', { status: 503, times: 20 }],
  ['are never answered', { hold: true, times: 20 }],
] as const) {
  journey(
    `a newcomer can use every screen while these calls ${what}`,
    async ({ page, backend, signedInAs }) => {
      for (const route of [GROWTH, ONBOARDING]) await backend.failNext(route, failure);
      await signedInAs('newcomer');
      await page.goto('/');
      await page.getByRole('tab', { name: 'Messages' }).click();
      await page.getByRole('tab', { name: 'Home' }).click();
      await page.getByTestId('home-tool-card-quick-design').click();
      await page.getByRole('radio', { name: 'Hoodie' }).click();
      await expect(page.getByRole('radio', { name: 'Hoodie' })).toBeChecked();
    },
  );
}

journey(
  'an invitation to become a creator ends in the upgrade itself',
  async ({ page, backend, signedInAs }) => {
    const event = (type: string) => ({
      eventId: `${type} 1/2`,
      type,
      createdAt: Date.now(),
      isPending: true,
    });
    await backend.seed({
      creatorProgramme: {
        of: {
          newcomer: {
            boughtOwnDesign: true,
            popups: [event('LATER_INVENTION'), event('CREATOR_UPGRADE_INVITE')],
          },
        },
      },
    });
    await signedInAs('newcomer');
    await page.goto('/');
    await button(page, 'Upgrade now').click();
    expect(await backend.calls(ANSWER)).toHaveLength(0);
    // The server ends the invitation before the app has heard of the upgrade.
    const release = await backend.holdNext(ANSWER);
    await button(page, 'Confirm upgrade').click();
    await expect.poll(async () => (await backend.calls(ANSWER)).length).toBe(1);
    await expect(popup(page, 'Confirm creator upgrade')).toBeVisible();
    await release();
    await expect(popups(page)).toHaveCount(0);
    await expect(page.getByText('Upgrade complete')).toBeVisible();
    const [call] = await backend.calls(ANSWER);
    expect(call!.body).toEqual({ action: 'PRIMARY_CTA' });
  },
);

journey(
  'who confirms the upgrade after the end of the session reads why nothing came of it',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    const popup = { eventId: 'invitation', type: 'CREATOR_UPGRADE_INVITE', isPending: true };
    await backend.seed({
      creatorProgramme: {
        of: { shuyao: { boughtOwnDesign: true, popups: [{ ...popup, createdAt: Date.now() }] } },
      },
    });
    await signedInAs('shuyao');
    await page.goto('/');
    await button(page, 'Upgrade now').click();
    await context.clearCookies();
    const session = page.waitForResponse(/get-session/);
    await button(page, 'Confirm upgrade').click();
    // The app takes her for a guest from then on.
    await session;
    await pastDoubleTap(page);
    await expect(page.getByText('Your session has expired')).toBeVisible();
    await button(page, 'Not now').click();
    await expect(popups(page)).toHaveCount(0);
  },
);

journey(
  'the invitation to the testers saves the code for WeChat',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('links.schemes', ['snssdk1112:']);
    await page.goto('/?modal=beta-invitation');
    await button(page, 'Count me in').click();
    await button(page, 'Xiaohongshu').click();
    await expect(page.getByText('Xiaohongshu not detected, please install it first')).toBeVisible();
    await button(page, 'Save & Open WeChat').click();
    await expect(page.getByText("Join the testers' group")).toHaveCount(0);
    expect(await device.calls('photos.save')).toHaveLength(1);
    expect(await backend.calls('GET /pictures/group-code/tall.png')).toHaveLength(1);

    await page.goto('/?modal=beta-invitation');
    await button(page, 'Count me in').click();
    await button(page, 'Douyin').click();
    await expect
      .poll(() => device.calls('links.open'))
      .toEqual([expect.stringMatching(/^snssdk1112:/)]);
  },
);

journey(
  'those who work on the app can look at all pop-ups, and answer nothing',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings/feature-debug');
    await button(page, 'Experience 3 growth pop-ups in sequence').click();
    await button(page, 'Use').click();
    await button(page, 'Upgrade now').click();
    await button(page, 'Confirm').click();
    await button(page, 'Close invitation').click();
    await expect(popups(page)).toHaveCount(0);
    await button(page, 'First creation reward').click();
    await page.keyboard.press('Escape');
    await expect(popups(page)).toHaveCount(0);
    for (const route of [ANSWER, 'POST /creator-verifications/upgrade']) {
      expect(await backend.calls(route)).toHaveLength(0);
    }
  },
);
