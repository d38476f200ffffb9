import type { Page } from '@playwright/test';

import { drawMockups, placePhoto } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';

const section = (page: Page, name: string) =>
  page.getByTestId('profile-section-tabs').getByRole('tab', { name, exact: true });

/** Until the app knows who is signed in, a press does nothing. */
const openMe = (page: Page) =>
  expect(async () => {
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile', { timeout: 1000 });
  }).toPass();

/** Pictures of products are drawn without a graphics card here. */
const ONCE_DRAWN = { timeout: 90_000 };

journey.beforeEach(async ({ signedInAs, device }) => {
  await signedInAs('linxi');
  await device.set('photos.read', 'all');
  await device.set('notifications.permission', 'granted');
});

journey(
  'a product shows on every list that was read before, and one that was deleted is made again',
  async ({ page, backend }) => {
    journey.slow();
    const card = page.getByTestId(/^product-grid-card-made-\d+$/);
    const managed = page.getByRole('button', { name: /made-to-order item/ });
    await page.goto('/');
    await openMe(page);
    await expect(page.getByTestId('profile-products').getByRole('button').first()).toBeVisible();
    await button(page, 'My shop').click();
    await expect(page.getByRole('button', { name: /For sale/ }).first()).toBeVisible();
    await page.goBack();
    await page.getByRole('tab', { name: 'Home' }).click();
    await page.getByTestId('home-tool-card-quick-design').click();
    await placePhoto(page);
    await drawMockups(page);

    // Another phone deletes it before this one has seen it.
    const show = await backend.holdNext('GET /products/made-1');
    await button(page, 'Create the product').click();
    await expect(page).toHaveURL(/\/product\/mockup\/made-1/, ONCE_DRAWN);
    await page.request.delete('/api/beta-products/made-1');
    backend.expectRefusal('GET /products/made-1');
    await show();
    await expect(page.getByText("Couldn't load this product")).toBeVisible();
    await button(page, 'Back').click();
    await button(page, 'Create it again').click();
    await expect(page).toHaveURL(/\/product\/mockup\/made-2/, ONCE_DRAWN);
    await button(page, 'Back').click();
    await button(page, 'Back to the design').click();
    await button(page, 'Close product workbench').click();

    await openMe(page);
    await expect(card).toHaveCount(1);
    await button(page, 'My shop').click();
    await managed.click();
    await button(page, 'Change status').click();
    await button(page, 'For sale').click();
    await expect(page.getByText('Status updated')).toBeVisible();
    await page.goBack();
    await page.goBack();
    await expect(card.getByText('For sale')).toBeVisible();
  },
);

journey(
  'a generated picture is among the images as soon as it is ready',
  async ({ page, backend }) => {
    await backend.seed({ galleryTasks: { next: [{ duration: 60_000 }] } });
    await page.goto('/gallery/template/prompt-poster');
    await page.getByRole('button', { name: /^Message：/ }).click();
    await page.getByRole('button', { name: 'Eat well' }).click();
    await page.getByRole('button', { name: /^Generate, uses left/ }).click();
    await expect(page).toHaveURL(/\/profile/);
    await section(page, 'Images').click();
    const images = page.getByTestId('profile-materials-scroll').locator('img');
    await expect(images.first()).toBeVisible();
    await backend.moveClock(62_000);
    await expect(page.getByRole('button', { name: /is ready. Open it/ })).toBeVisible();
    const { data } = await (await page.request.get('/api/gallery/tasks')).json();
    const { pathname } = new URL(data.items[0].resultUrl);
    await expect(page.locator(`img[src*="${pathname}"]`).and(images)).toBeVisible();
  },
);
