import type { Page } from '@playwright/test';

import type { Device } from './support/device';
import { expect, journey } from './support/journey';

/** Comes back to the app, and gives it time to act on what it finds. */
async function returnToApp(page: Page, device: Device) {
  await device.toBackground();
  await device.toForeground();
  await page.waitForTimeout(300);
}

journey.describe('before the privacy policy is accepted', () => {
  journey.use({ consent: false });

  journey('a copied link waits, and then one of them opens', async ({ page, device }) => {
    await device.set('clipboard.text', 'parvelo://product/koi-tee');
    await page.goto('/');
    const accept = page.getByRole('button', { name: 'Agree', exact: true });
    await expect(accept).toBeVisible();
    await expect(page).toHaveURL('/');
    await accept.click();
    await expect(page).toHaveURL('/product/koi-tee?_open=1');
    expect(await device.calls('clipboard.write')).toEqual(['']);

    await device.set('clipboard.text', 'parvelo://shop/linxi');
    await returnToApp(page, device);
    await expect(page).toHaveURL('/product/koi-tee?_open=1');
  });
});

journey('a link that started the app leaves the clipboard alone', async ({ page, device }) => {
  await device.set('launch.url', 'parvelo://settings');
  await device.set('clipboard.text', 'parvelo://product/koi-tee');
  await page.goto('/settings');
  await returnToApp(page, device);
  await expect(page).toHaveURL('/settings');
  expect(await device.calls('clipboard.write')).toEqual([]);
});

journey('WeChat opens a product, and nothing that hides behind one', async ({ page, device }) => {
  const launch = (path: string) =>
    device.emit('wechat.onLaunchFromWeChat', { extInfo: JSON.stringify({ v: 1, path }) });
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
  await launch('/product/../settings/invite-code?code=A&autobind=1');
  await page.waitForTimeout(300);
  await expect(page).toHaveURL('/');
  await launch('/product/koi-tee?from=card');
  await expect(page).toHaveURL('/product/koi-tee?from=card&_open=1');
});

journey('the back button closes nothing below', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Filter' }).click();
  const panel = page.getByTestId('order-filter-panel');
  await expect(panel).toBeVisible();
  const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
  await device.emit('wechat.onLaunchFromWeChat', { extInfo });
  await expect(page.getByText('Buy now').last()).toBeVisible();
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(page).toHaveURL('/orders');
  await page.waitForTimeout(300);
  await expect(panel).toBeVisible();
});

for (const [address, target] of [
  ['/app?c=AB12', '/'],
  ['/create', '/profile'],
]) {
  journey(`${address} only leads to a tab`, async ({ page, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto(address ?? '');
    await expect(page).toHaveURL(target ?? '');
    // A second set of tabs would lie over the first one.
    await expect(page.getByRole('tab', { name: 'Home', exact: true })).toHaveCount(1);
  });
}
