import { expect, journey } from './support/journey';

journey.use({ consent: false });

const SDKS = ['map.init', 'wechat.registerApp', 'phone-auth.initSdk'];

journey('who declines leaves the app, and is asked again the next time', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Disagree' }).click();
  await expect(page).toHaveURL('about:blank');
  await page.goto('/');
  await expect(page.getByRole('dialog')).toBeVisible();
});

journey(
  'outside services start with the consent, which is asked for once',
  async ({ page, device }) => {
    const started = async () =>
      (await Promise.all(SDKS.map(device.calls))).map(({ length }) => length);
    await page.goto('/');
    const dialog = page.getByRole('dialog');
    const agree = page.getByRole('button', { name: 'Agree', exact: true });
    // Until the dialog has come up, a press still reaches what was there before.
    await agree.click({ trial: true });
    await page.mouse.click(5, 5);
    await page.keyboard.press('Escape');
    await expect(dialog).toBeVisible();
    expect(await started()).toEqual([0, 0, 0]);

    await agree.evaluate((button: HTMLElement) => {
      button.click();
      button.click();
    });
    await expect(dialog).toBeHidden();
    await expect.poll(started).toEqual([1, 1, 1]);
    await page.getByRole('tab', { name: 'Discover' }).click();
    await expect(page).toHaveURL('/discover');

    await page.reload();
    await expect(page.getByRole('tab', { name: 'Messages' })).toBeVisible();
    await expect.poll(started).toEqual([2, 2, 2]);
    await expect(dialog).toBeHidden();
  },
);

journey('after reading a legal document, the question is still there', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'Privacy Policy' }).click();
  await expect(page).toHaveURL('/legal/privacy-policy');
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goBack();
  await expect(page.getByRole('dialog')).toBeVisible();
});

for (const path of ['/scan', '/webview?url=help']) {
  journey(`${path}, opened by a link, waits for the consent`, async ({ page, backend }) => {
    const site = `${backend.origin}/help`;
    await page.goto(path.replace('help', encodeURIComponent(site)));
    const agree = page.getByRole('button', { name: 'Agree', exact: true });
    await expect(agree).toBeVisible();
    const begun = page.getByRole('dialog', { name: 'Android' }).or(page.locator('iframe'));
    await expect(begun).toBeHidden();
    await agree.click();
    await expect(begun).toBeVisible();
  });
}

journey('sign-in, opened by a link, waits for the consent too', async ({ page, device }) => {
  await page.goto('/login');
  await expect(page.getByRole('dialog')).toBeVisible();
  expect(await device.calls('phone-auth.initSdk')).toEqual([]);
  await page.getByRole('button', { name: 'Agree', exact: true }).click();
  await expect(page.getByRole('button', { name: 'WeChat Login' })).toBeVisible();
  expect(await device.calls('phone-auth.initSdk')).toHaveLength(1);
});
