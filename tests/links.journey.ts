import type { Page } from '@playwright/test';

import { beginArtwork } from './support/creation';
import type { Device } from './support/device';
import { expect, journey } from './support/journey';

/** Comes back to the app, and gives it time to act on what it finds. */
async function returnToApp(page: Page, device: Device) {
  await device.toBackground();
  await device.toForeground();
  await page.waitForTimeout(300);
}

/** Another app opens a page of ours. */
const openByWeChat = (device: Device, path: string) =>
  device.emit('wechat.onLaunchFromWeChat', { extInfo: JSON.stringify({ v: 1, path }) });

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
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
  await openByWeChat(device, '/product/../settings/invite-code?code=A&autobind=1');
  await page.waitForTimeout(300);
  await expect(page).toHaveURL('/');
  await openByWeChat(device, '/product/koi-tee?from=card');
  await expect(page).toHaveURL('/product/koi-tee?from=card&_open=1');
});

journey('the back button closes nothing below', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  await page.getByRole('button', { name: 'Filter' }).click();
  const panel = page.getByTestId('order-filter-panel');
  await expect(panel).toBeVisible();
  await openByWeChat(device, '/product/koi-tee');
  await expect(page.getByText('Buy now').last()).toBeVisible();
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(page).toHaveURL('/orders');
  await page.waitForTimeout(300);
  await expect(panel).toBeVisible();
});

journey(
  'nobody answers on one page what was asked on another',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    const button = (name: string) => page.getByRole('button', { name, exact: true });
    const question = page.getByTestId('alert-dialog-frame');
    await page.goto('/settings');
    await button('Sign Out').click();
    await expect(question).toBeVisible();
    await openByWeChat(device, '/product/koi-tee');
    await expect(page.getByText('Buy now').last()).toBeVisible();
    await expect(question).toBeHidden();
    await page.goBack();
    await button('Sign Out').click();
    await expect(question).toBeVisible();

    await device.set('photos.read', 'all');
    await page.goto('/');
    await beginArtwork(page);
    const library = page.getByTestId('creation-asset-library-sheet');
    await expect(library).toBeVisible();
    await openByWeChat(device, '/product/koi-tee');
    await expect(library).toBeHidden();
    await page.goBack();
    await button('Create').click();
    const chooser = page.getByTestId('creation-chooser-sheet');
    await expect(chooser).toBeVisible();
    await openByWeChat(device, '/product/koi-tee');
    await expect(chooser).toBeHidden();
  },
);

journey('links to a page that is open already do not open it again', async ({ page, device }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
  for (const [path, address] of [
    ['/shop/shuyao', /author\/shuyao/],
    ['/product/koi-tee', /product\/koi-tee/],
  ] as const) {
    for (let times = 0; times < 2; times += 1) {
      await openByWeChat(device, path);
      await expect(page).toHaveURL(address);
      await page.waitForTimeout(500);
    }
  }
  await page.goBack();
  await expect(page).toHaveURL(/author\/shuyao/);
  await page.goBack();
  await expect(page).toHaveURL('/');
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
