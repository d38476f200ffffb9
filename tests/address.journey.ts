import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';

const HOME = '狮峰路18号';
const OFFICE = '龙腾大道88号';

const card = (page: Page, text: string) =>
  page.getByTestId('address-card').filter({ hasText: text });
const defaultMark = (page: Page, text: string) => card(page, text).getByRole('checkbox');

journey(
  'a refused deletion brings back its address, and nothing else',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/address');
    await expect(defaultMark(page, HOME)).toBeChecked();

    await backend.failNext('DELETE /addresses/:id', { status: 409, delay: 1500 });
    await card(page, HOME).getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Delete' }).last().click();
    await expect(card(page, HOME)).toBeHidden();
    await defaultMark(page, OFFICE).click();
    await expect(defaultMark(page, OFFICE)).toBeChecked();

    await expect(card(page, HOME)).toBeVisible();
    await expect(defaultMark(page, HOME)).not.toBeChecked();
    await expect(defaultMark(page, OFFICE)).toBeChecked();
  },
);

journey('an address that is picked for an order leads back to it', async ({ page, signedInAs }) => {
  await page.goto('/address?mode=select');
  const login = new URLSearchParams({ redirect: '/address?mode=select' });
  await expect(page).toHaveURL(`/login?${login}`);

  await signedInAs('linxi');
  await page.goto('/address?mode=select&selectedId=address-1');
  await card(page, OFFICE).getByText(OFFICE).dblclick();
  await expect(page).toHaveURL('/');
});

journey(
  'an address book that did not load is no empty one',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.failNext('GET /addresses', { status: 500, times: 3 });
    await page.goto('/address');
    await page.getByRole('button', { name: 'Retry' }).click();
    await expect(card(page, HOME)).toBeVisible();
  },
);
