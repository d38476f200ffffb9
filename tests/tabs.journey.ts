import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';

/** Some screens have tabs of their own above the app's. */
const bar = (page: Page) => page.getByRole('tablist').last();

journey(
  'a guest looks around, and is sent to sign-in by what needs an account',
  async ({ page }) => {
    const tab = (name: string) => bar(page).getByRole('tab', { name, exact: true });
    // Until the app knows that nobody is signed in, these tabs do not react.
    const session = page.waitForResponse('**/auth/get-session');
    await page.goto('/');
    await session;
    await tab('Discover').click();
    await expect(page).toHaveURL('/discover');
    await expect(tab('Discover')).toHaveAttribute('aria-selected', 'true');

    for (const [name, path] of [
      ['Messages', '/(tabs)/messages'],
      ['Me', '/(tabs)/profile'],
    ] as const) {
      await tab(name).click();
      await expect(page).toHaveURL(`/login?${new URLSearchParams({ redirect: path })}`);
      await page.goBack();
      await expect(tab('Discover')).toHaveAttribute('aria-selected', 'true');
    }
    await page.getByRole('button', { name: 'Create' }).click();
    await expect(page).toHaveURL('/login');
  },
);

journey('a signed-in user reaches every tab and can create', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/');
  // The number of unread messages comes once the app knows who is signed in.
  const messages = bar(page).getByRole('tab', { name: 'Messages' });
  await expect(messages).toContainText(/\d/);
  await expect(messages).toHaveAttribute('aria-valuetext', /\d/);
  for (const [name, path] of [
    ['Messages', '/messages'],
    ['Me', '/profile'],
    ['Discover', '/discover'],
    ['Home', '/'],
  ] as const) {
    await bar(page).getByRole('tab', { name, exact: true }).click();
    await expect(page).toHaveURL(path);
    await expect(bar(page).getByRole('tab', { selected: true })).toHaveAccessibleName(name);
  }
  await page.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByText('What do you want to make?')).toBeVisible();
  await expect(page).toHaveURL('/');
});
