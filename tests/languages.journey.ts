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
