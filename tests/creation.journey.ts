import { expect, journey } from './support/journey';

journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

journey('within two taps there is a picture in hand', async ({ page, device }) => {
  await device.set('photos.read', 'all');
  await page.goto('/');
  await page.getByRole('button', { name: 'Create' }).click();
  await page.getByTestId('creation-choice-design-artwork').click();
  const sheet = page.getByTestId('creation-asset-library-sheet');
  await expect(sheet.getByText('Start a new artwork with it')).toBeVisible();
  await sheet
    .getByRole('button', { name: /^Select album picture/ })
    .first()
    .click();
  await expect(page).toHaveURL(/\/artwork-editor$/);
  await expect(sheet).toBeHidden();
});
