import { expect, journey } from './support/journey';

for (const [locale, language, title] of [
  ['en-US', null, "This page doesn't exist."],
  ['zh-TW', null, '這個頁面不存在'],
  ['en-US', 'zh-Hans', '这个页面不存在'],
  ['zh-CN', 'en', "This page doesn't exist."],
] as const) {
  journey.describe(`in ${locale}, where the user chose ${language ?? 'no language'}`, () => {
    journey.use({ language, locale });

    journey('the app speaks the same language after a restart', async ({ page }) => {
      await page.goto('/no-such-page');
      await expect(page.getByText(title)).toBeVisible();
      await page.reload();
      await expect(page.getByText(title)).toBeVisible();
    });
  });
}

journey.describe(
  'in a browser that reads English, for a user who reads Traditional Chinese',
  () => {
    journey.use({ language: 'zh-Hant', locale: 'en-US' });

    journey('the pages inside the app speak the language of the app', async ({ page, backend }) => {
      await page.goto(`/webview?url=${backend.origin}/help`);
      await expect(page.frameLocator('iframe').getByText('需要什麼幫助？')).toBeVisible();
    });
  },
);
