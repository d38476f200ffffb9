import { expect, journey } from './support/journey';

journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

journey('within two taps there is a picture in hand', async ({ page, device }) => {
  await device.set('photos.read', 'all');
  await page.goto('/');
  const choice = page.getByTestId('creation-choice-design-artwork');
  // Until the app knows who is signed in, a press does nothing.
  await expect(async () => {
    const create = page.getByRole('button', { name: 'Create', exact: true });
    if (!(await choice.isVisible())) await create.click({ timeout: 1000 });
    await expect(choice).toBeVisible({ timeout: 3000 });
  }).toPass();
  await choice.click();
  const sheet = page.getByTestId('creation-asset-library-sheet');
  await expect(sheet.getByText('Start a new artwork with it')).toBeVisible();
  await sheet
    .getByRole('button', { name: /^Select album picture/ })
    .first()
    .click();
  await expect(page).toHaveURL(/\/artwork-editor$/);
  await expect(sheet).toBeHidden();
});

journey(
  'a photo that cannot be saved goes onto the product from this phone',
  async ({ page, device, backend }) => {
    await device.set('photos.read', 'all');
    await backend.failNext('POST /user-assets', 500);
    await page.goto('/');
    await page.getByTestId('home-tool-card-quick-design').click();
    await page.getByRole('button', { name: 'Upload artwork' }).click();
    const sheet = page.getByTestId('creation-asset-library-sheet');
    await sheet
      .getByRole('button', { name: /^Select album picture/ })
      .first()
      .click();
    await expect(sheet.getByText('Not saved to your library')).toBeVisible();
    await sheet.getByRole('button', { name: 'Continue' }).click();
    await expect(sheet).toBeHidden();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);
