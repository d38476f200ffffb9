import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { buildBridgeJS } from '@/app-shell/web-view/bridge-scripts';

import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';

const webView = (url: string) => `/webview?url=${encodeURIComponent(url)}`;
const site = (page: Page) => page.frameLocator('iframe');

for (const address of [
  'https://evil.test/help',
  'javascript:alert(1)',
  'file:///data/data/com.parvelo.app/files',
  '',
]) {
  journey(`the web view refuses "${address}"`, async ({ page }) => {
    await page.goto(webView(address));
    await expect(page.getByText("Can't open this link")).toBeVisible();
    await expect(page).toHaveURL('/');
    await expect(page.locator('iframe')).toHaveCount(0);
  });
}

journey('"back" goes through the pages first, and then closes them', async ({ page, backend }) => {
  await page.goto(webView(`${backend.origin}/help`));
  const back = page.getByRole('button', { name: 'Back' });
  await site(page).getByRole('link', { name: 'Which size fits me?' }).click();
  await expect(page.getByRole('heading', { name: 'Which size fits me?' })).toBeVisible();

  await back.click();
  await expect(page.getByRole('heading', { name: 'How can we help?' })).toBeVisible();
  await pastDoubleTap(page);
  await back.click();
  await expect(page).toHaveURL('/');
});

journey('a product in a page opens as a screen of the app', async ({ page, backend }) => {
  await page.goto(webView(`${backend.origin}/help`));
  await site(page).getByRole('link', { name: 'See a finished piece' }).click();
  await expect(page).toHaveURL('/product/koi-tee');
  await expect(page.locator('iframe')).toHaveCount(0);
});

journey('a link to another site opens outside the app', async ({ page, backend }) => {
  await page.goto(webView(`${backend.origin}/help`));
  await site(page).getByRole('link', { name: 'Size guide of our supplier' }).click();
  const browser = page.getByRole('dialog', { name: 'Browser' });
  await expect(browser).toContainText('https://www.example.com/sizes');
  await browser.getByText('Back to Parvelo').click();
  await expect(site(page).getByText('How can we help?')).toBeVisible();
});

journey(
  'a page signs its visitor in and takes a picture',
  async ({ page, backend, signedInAs }) => {
    await page.goto(webView(`${backend.origin}/activity/first-creation`));
    await site(page).getByRole('button', { name: 'Sign in' }).click();
    await expect(page).toHaveURL(/\/login$/);
    await signedInAs('linxi');
    await page.goBack();
    await expect(site(page).getByText('Taking part as')).toBeVisible();

    const photo = site(page).getByRole('button', { name: 'Send a photo' });
    const pick = async () => {
      const chooser = page.waitForEvent('filechooser');
      await photo.click();
      const buffer = await sharp({
        create: { width: 40, height: 30, channels: 3, background: 'teal' },
      })
        .png()
        .toBuffer();
      await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer });
    };
    await backend.failNext('POST /activity/photos', { status: 422, code: 'CONTENT_REJECTED' });
    await pick();
    await expect(site(page).getByRole('status')).toContainText('API Error 422');
    await pick();
    await expect(site(page).getByRole('img', { name: 'Your photo' })).toBeVisible();
    await expect(site(page).getByRole('status')).toContainText('We have your photo');
  },
);

for (const moment of ['while it loads', 'once it has loaded']) {
  journey(
    `a page that hears of its visitor only ${moment} still knows him`,
    async ({ page, backend }) => {
      const script = buildBridgeJS({
        origins: [backend.origin],
        cookieText: await backend.sessionCookie('linxi'),
      });
      const address = `${backend.origin}/activity/first-creation`;
      if (moment === 'while it loads') {
        // Android hands the script over when it pleases, here before the page's last lines.
        await page.route(address, async (route) => {
          const response = await route.fetch();
          const body = (await response.text()).replace(
            '</body>',
            `<script>${script}</script></body>`,
          );
          await route.fulfill({ response, body });
        });
      }
      await page.goto(address);
      if (moment === 'once it has loaded') await page.evaluate(script);
      await expect(page.getByText('Taking part as')).toBeVisible();
      await expect(page.getByRole('button', { name: 'Sign in' })).toBeHidden();
      await expect(page.getByRole('button', { name: 'Design a T-shirt' })).toBeVisible();
    },
  );
}

journey('a covered page opens neither the album nor another app', async ({ page, backend }) => {
  await page.goto(webView(`${backend.origin}/activity/first-creation`));
  await site(page).getByRole('button', { name: 'Sign in' }).click();
  await expect(page).toHaveURL(/\/login$/);

  const inPage = (script: string) => site(page).locator('body').evaluate(`(() => { ${script} })()`);
  await inPage(`
    tell({ type: 'open-social-profile', platform: 'douyin' });
    window.__pvUploadResult = (result) => { document.title = JSON.stringify(result); };
    tell({ type: 'pick-image', requestId: '7', uploadEndpoint: '/activity/photos' });
    location.assign('tel:110');`);
  await expect
    .poll(() => inPage('return document.title'))
    .toBe(JSON.stringify({ requestId: '7', canceled: true }));
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('Douyin not detected')).toBeHidden();
});

journey('an invitation in a page opens as a screen of the app', async ({ page, backend }) => {
  const invitation = `${backend.origin}/app?c=AB12`;
  // It is tried at once, and nobody is signed in.
  backend.expectRefusal('POST /app/attribution/bind');
  const body = "<script>frameElement.dispatchEvent(new Event('documentstart'))</script>";
  await page.route(invitation, (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto(webView(`${backend.origin}/help`));
  await site(page)
    .getByText('How can we help?')
    .evaluate((_heading, address) => location.assign(address), invitation);
  await expect(page).toHaveURL('/settings/invite-code?code=AB12');
});

journey('a page can open what the app has', async ({ page, device, backend, signedInAs }) => {
  await signedInAs('linxi');
  const address = webView(`${backend.origin}/activity/creator-incentive`);
  await page.goto(address);
  const ask = (name: string) => site(page).getByRole('button', { name, exact: true }).click();

  await ask('Douyin');
  await expect(page.getByText('Douyin not detected, please install it first')).toBeVisible();
  await device.set('links.schemes', ['xhsdiscover:']);
  await ask('Xiaohongshu');
  await page.getByRole('dialog', { name: 'Browser' }).getByText('Back to Parvelo').click();

  await ask('Manage my products');
  await expect(page).toHaveURL('/products/manage');
  await page.goto(address);
  await ask('See my profile');
  await expect(page).toHaveURL('/profile');
});

journey(
  'the page for creators offers what the next step is',
  async ({ page, backend, signedInAs }) => {
    const become = (fields: object) =>
      backend.seed({ creatorProgramme: { of: { newcomer: { popups: [], ...fields } } } });
    await become({});
    await signedInAs('newcomer');
    const address = webView(`${backend.origin}/activity/creator-incentive`);
    await page.goto(address);
    const upgrade = site(page).getByRole('button', { name: 'Become a creator', exact: true });
    await site(page).getByRole('button', { name: 'See how to become a creator' }).click();
    await expect(page).toHaveURL('/creator-apply');
    await expect(page.getByText('Complete either task')).toBeVisible();
    await page.goBack();
    await expect(upgrade).toBeHidden();

    await become({ boughtOwnDesign: true });
    await page.goto(address);
    await upgrade.click();
    await page.getByRole('button', { name: 'Confirm upgrade' }).click();
    await expect(site(page).getByText('You are a creator.')).toBeVisible();
  },
);

journey('a page begins a product of its choice', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto(webView(`${backend.origin}/activity/first-creation`));
  await site(page)
    .locator('body')
    .evaluate(
      `tell({ type: 'open-native', action: 'pod-create', params: { categorySlug: 'cushion' } })`,
    );
  await expect(page).toHaveURL('/quick-design');
  await expect(page.getByRole('radio', { name: 'Cushion' })).toBeChecked();
  await page.getByRole('button', { name: 'Close product workbench' }).click();

  await site(page).getByRole('button', { name: 'Design a T-shirt' }).click();
  await expect(page.getByRole('radio', { name: 'T-shirt' })).toBeChecked();
});

journey('a page that does not load can be tried again', async ({ page, backend }) => {
  await page.route('**/help?*', (route) => route.abort());
  await page.goto(webView(`${backend.origin}/help`));
  await expect(page.getByText('Loading failed')).toBeVisible();
  await page.unroute('**/help?*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(site(page).getByText('How can we help?')).toBeVisible();
});
