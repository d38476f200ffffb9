import { readFile } from 'node:fs/promises';

import type { Page } from '@playwright/test';
import QRCode from 'qrcode';

import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

/** A code as a camera sees it: not alone in the picture. */
const pictureOf = (text: string) => QRCode.toBuffer(text, { width: 700, margin: 10 });

async function pickPicture(page: Page, buffer: Buffer) {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Photos' }).click();
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
}

journey('a scanned product takes the place of the scanner', async ({ page, device, backend }) => {
  await device.set('camera.permission', 'granted');
  await page.goto('/scan');
  await expect(page.getByText('Place the QR code inside the frame')).toBeVisible();
  const picture = await pictureOf(`${backend.origin}/product/koi-tee`);
  await device.set('camera.picture', `data:image/png;base64,${picture.toString('base64')}`);
  await expect(page).toHaveURL('/product/koi-tee');
  await expect(page.getByText('Place the QR code inside the frame')).toBeHidden();
});

journey('a covered scanner looks for nothing', async ({ page, device, backend }) => {
  await device.set('camera.permission', 'granted');
  await page.goto('/scan');
  await expect(page.getByText('Place the QR code inside the frame')).toBeVisible();
  const extInfo = JSON.stringify({ v: 1, path: '/shop/shuyao' });
  await device.emit('wechat.onLaunchFromWeChat', { extInfo });
  await expect(page.getByRole('heading', { name: '舒遥' })).toBeVisible();
  const picture = await pictureOf(`${backend.origin}/product/koi-tee`);
  await device.set('camera.picture', `data:image/png;base64,${picture.toString('base64')}`);
  await page.waitForTimeout(1000);
  await expect(page).toHaveURL(/\/shuyao/);
  await page.goBack();
  await expect(page).toHaveURL('/product/koi-tee');
});

journey('without the camera, a picture can still be read', async ({ page, backend }) => {
  await page.goto('/scan');
  await page.getByRole('dialog', { name: 'Android' }).getByText("Don't allow").click();
  await expect(page.getByText('Camera access is off')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Open settings' })).toBeVisible();

  await pickPicture(page, await readFile('assets/images/icon.png'));
  await expect(page.getByText('No QR code in this image.')).toBeVisible();
  await pickPicture(page, await pictureOf(`${backend.origin}/help`));
  await expect(page.frameLocator('iframe').getByText('How can we help?')).toBeVisible();
});

journey('a camera allowed in the settings starts at once', async ({ page, device, backend }) => {
  const picture = await pictureOf(`${backend.origin}/product/koi-tee`);
  await device.set('camera.permission', 'refused');
  await page.goto('/scan');
  await device.set('camera.picture', `data:image/png;base64,${picture.toString('base64')}`);
  await page.getByRole('button', { name: 'Open settings' }).click();
  await device.set('camera.permission', 'granted');
  await page.getByRole('dialog', { name: 'Settings' }).getByText('Back to Parvelo').click();
  await expect(page).toHaveURL('/product/koi-tee');
});

journey('a guest signs in before the own code', async ({ page, device, backend }) => {
  await device.set('camera.permission', 'granted');
  await page.goto('/scan');
  await expect(async () => {
    await page.getByRole('button', { name: 'My QR code' }).click();
    await expect(page).toHaveURL(/login/, { timeout: 1000 });
  }).toPass();
  await signIn(page, backend);
  await expect(page.getByTestId('shop-qr-card-canvas').first()).toContainText('林溪');
});

journey('a code of somebody else is refused', async ({ page }) => {
  await page.goto('/scan');
  await page.getByRole('dialog', { name: 'Android' }).getByText("Don't allow").click();
  await pickPicture(page, await pictureOf('https://evil.test/product/koi-tee'));
  await expect(page.getByText("This isn't a Parvelo code")).toBeVisible();
  await expect(page).toHaveURL('/');
});

journey.describe('with a broken file', () => {
  journey.use({ provoked: true });

  journey('the scanner says so and goes on', async ({ page, device, backend }) => {
    await device.set('camera.permission', 'granted');
    await page.goto('/scan');
    await pickPicture(page, Buffer.from('no picture'));
    await expect(page.getByText("Couldn't read this image.")).toBeVisible();
    await pickPicture(page, await pictureOf(`${backend.origin}/product/koi-tee`));
    await expect(page).toHaveURL('/product/koi-tee');
  });
});
