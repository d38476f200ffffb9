import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';

const DAY = 24 * 60 * 60 * 1000;

journey(
  'an offered version is downloaded, checked and installed',
  async ({ page, device, backend }) => {
    await backend.seed({ appUpdates: { versionName: '1.1.0', releaseNotes: 'Faster start.' } });
    await page.goto('/');
    await expect(page.getByText('Faster start.')).toBeVisible();
    await page.getByRole('button', { name: 'Update now' }).click();
    await expect(page.getByTestId('download-progress-bar')).toBeVisible();
    await expect(page.getByText('Download finished.')).toBeVisible();

    await device.set('installer.refuses', 'android.intent.action.INSTALL_PACKAGE');
    await page.getByRole('button', { name: 'Install' }).click();
    const installer = page.getByRole('dialog', { name: 'Package installer' });
    await installer.getByText('Cancel').click();
    await expect(page.getByRole('button', { name: 'Install' })).toBeVisible();
    expect((await device.calls('installer.start')).at(-1)).toEqual({
      action: 'android.intent.action.VIEW',
      data: 'content://parvelo/cache/updates/parvelo-1.1.0.apk',
      type: 'application/vnd.android.package-archive',
      flags: 1,
    });
  },
);

journey('a version that was put off comes back after three days', async ({ page, backend }) => {
  await backend.seed({ appUpdates: { versionName: '1.1.0' } });
  const offer = page.getByText('Version 1.1.0 is here');
  const checks = async () => (await backend.calls('POST /app/check-update')).length;
  const comeBackAfter = async (time: number) => {
    const before = await checks();
    await page.clock.setSystemTime(Date.now() + time);
    await page.goto('/');
    await expect.poll(checks).toBeGreaterThan(before);
  };
  await page.goto('/');
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(offer).toBeHidden();

  await comeBackAfter(3 * DAY - 60_000);
  await page.waitForTimeout(1500);
  await expect(offer).toBeHidden();
  await comeBackAfter(3 * DAY);
  await expect(offer).toBeVisible();
});

journey('an enforced version leaves only the way out', async ({ page, backend }) => {
  await backend.seed({ appUpdates: { versionName: '2.0.0', forceUpdate: true } });
  await page.goto('/');
  await expect(page.getByText('Version 2.0.0 is here')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Not now' })).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('about:blank');
});

/** The app hears of the version only once a coupon lies over the screen. */
async function releaseBehindCoupon(page: Page, backend: Backend, version: object) {
  await backend.seed({ appUpdates: { versionName: '2.0.0', ...version } });
  const answer = await backend.holdNext('POST /app/check-update');
  await page.goto('/settings/invite-code?code=INK155');
  await page.getByRole('button', { name: 'Add code' }).click();
  const coupon = page.getByText("You've got a coupon");
  await expect(coupon).toBeVisible();
  const heard = page.waitForResponse(/check-update/);
  await answer();
  await heard;
  return { coupon, update: page.getByText('Version 2.0.0 is here') };
}

journey(
  'an offered version waits until nothing else is open',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const { coupon, update } = await releaseBehindCoupon(page, backend, {});
    await page.waitForTimeout(1500);
    await expect(update).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(coupon).toBeHidden();
    await expect(update).toBeVisible();
  },
);

journey(
  'back closes what lies above an enforced version before it leaves the app',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const { coupon, update } = await releaseBehindCoupon(page, backend, { forceUpdate: true });
    await expect(update).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(coupon).toBeHidden();
    await expect(update).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page).toHaveURL('about:blank');
  },
);

journey('a broken download is never installed', async ({ page, device, backend }) => {
  const update = { versionName: '2.0.0', forceUpdate: true };
  await backend.seed({ appUpdates: update });
  await backend.failNext('GET /downloads/2.0.0.apk', 503);
  await page.goto('/');
  await page.getByRole('button', { name: 'Update now' }).click();
  const retry = page.getByRole('button', { name: 'Try again' });
  const inBrowser = page.getByRole('button', { name: 'Download in browser' });
  await expect(retry).toBeVisible();
  await expect(inBrowser).toBeHidden();

  await backend.loseNextAnswer('GET /downloads/2.0.0.apk');
  await retry.click();
  await expect(inBrowser).toBeVisible();
  await backend.seed({ appUpdates: { ...update, isAltered: true } });
  await retry.click();
  await expect(retry).toBeHidden();
  await expect(retry).toBeVisible();
  expect(await device.calls('installer.start')).toEqual([]);

  await backend.seed({ appUpdates: update });
  await retry.click();
  await expect(page.getByRole('button', { name: 'Install' })).toBeVisible();
});

journey('a version without a file sends people to the site', async ({ page, backend }) => {
  await backend.seed({ appUpdates: { versionName: '2.0.0', forceUpdate: true, hasFile: false } });
  await page.goto('/');
  await expect(page.getByText('Please download the latest version from our')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Update now' })).toBeHidden();
  await page.getByRole('button', { name: new URL(backend.origin).host }).click();
  await expect(page.getByRole('dialog', { name: 'Browser' })).toContainText(backend.origin);
});

journey(
  'new screens that must be used restart the app, once the user agrees',
  async ({ page, device }) => {
    await device.set('updates.bundle', { shouldForceUpdate: true });
    await page.goto('/');
    await expect(page.getByText('Update ready')).toBeVisible();
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Update now' }).click();
    await expect(page.getByText('Update ready')).toBeHidden();
    await expect.poll(() => device.calls('updates.reload')).toHaveLength(1);
  },
);

journey('other new screens wait until the user has been away', async ({ page, device }) => {
  await device.set('updates.bundle', { shouldForceUpdate: false });
  await page.goto('/gallery/template/prompt-poster');
  await page.getByRole('button', { name: /^Message：/ }).click();
  await page.getByRole('button', { name: 'Eat well' }).click();
  let now = Date.now();
  const leaveFor = async (time: number) => {
    await page.clock.setSystemTime(now);
    await device.toBackground();
    now += time;
    await page.clock.setSystemTime(now);
    await device.toForeground();
  };
  // What has been filled in would be lost.
  await leaveFor(125_000);
  expect(await device.calls('updates.reload')).toHaveLength(0);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
  await leaveFor(110_000);
  expect(await device.calls('updates.reload')).toHaveLength(0);
  const restart = page.waitForEvent('load');
  await leaveFor(125_000);
  await restart;
});
