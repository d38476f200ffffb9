import { expect, journey } from './support/journey';

for (const [language, title] of [
  [null, '这个页面不存在'],
  ['zh-Hant', '這個頁面不存在'],
  ['en', "This page doesn't exist."],
] as const) {
  journey.describe(`on an English phone where the user chose ${language ?? 'no language'}`, () => {
    journey.use({ language, locale: 'en-US' });

    journey('the app keeps to its own language over a restart', async ({ page }) => {
      await page.goto('/no-such-page');
      await expect(page.getByText(title)).toBeVisible();
      await page.reload();
      await expect(page.getByText(title)).toBeVisible();
    });
  });
}
