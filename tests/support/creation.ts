import type { Locator, Page } from '@playwright/test';

import { expect } from './journey';

/** Through the create button, to the pictures that an artwork can begin with. */
export async function beginArtwork(page: Page): Promise<void> {
  const choice = page.getByTestId('creation-choice-design-artwork');
  // Until the app knows who is signed in, a press does nothing.
  await expect(async () => {
    const create = page.getByRole('button', { name: 'Create', exact: true });
    if (!(await choice.isVisible())) await create.click({ timeout: 1000 });
    await expect(choice).toBeVisible({ timeout: 3000 });
  }).toPass();
  await choice.click();
}

/** From Home, to a product that waits for a picture. */
export async function openWorkbench(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByTestId('home-tool-card-quick-design').click();
}

/** The user's own pictures, in the workbench. */
export async function openOwnPictures(page: Page): Promise<Locator> {
  await openWorkbench(page);
  await page.getByRole('tab', { name: 'Images' }).click();
  return page.getByTestId('product-artwork-asset-strip');
}

/** Puts a photo of the phone on the product that lies open in the workbench. */
export async function placePhoto(page: Page, index = 1): Promise<void> {
  await page.getByRole('button', { name: 'Upload artwork' }).click();
  const sheet = page.getByTestId('creation-asset-library-sheet');
  await sheet
    .getByRole('button', { name: /^Select album picture/ })
    .nth(index)
    .click();
  await expect(sheet).toBeHidden();
  await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
}

/** From the design to its mockups, which are drawn without a graphics card here. */
export async function drawMockups(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Next' }).click();
  const create = page.getByRole('button', { name: 'Create the product' });
  await expect(create).toBeEnabled({ timeout: 90_000 });
}
