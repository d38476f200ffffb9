import { expect, journey } from './support/journey';

journey('Home loads nothing that draws, and the first drawn screen does', async ({ page }) => {
  const scripts: string[] = [];
  const drawing: string[] = [];
  page.on('response', async (response) => {
    const path = new URL(response.url()).pathname;
    if (path.endsWith('.js')) scripts.push(await response.text());
    if (path.endsWith('.wasm')) drawing.push(path);
  });
  await page.goto('/');
  await expect(page.getByTestId('home-banner-bleed')).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(scripts).toHaveLength(1);
  // A word of the drawing library's own, which the build leaves as it is.
  expect(scripts[0]).not.toContain('MakeImageFromEncoded');

  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: 'Drawing', exact: true }).click();
  await expect(page.getByTestId('gl')).toHaveText('51 102 153 255');
  expect(drawing).toHaveLength(1);
});
