/*
 * Checks in the browser how a print is laid on a product photo, and that a failed load of the
 * photos can be repeated. The first journey compares the colours that a catalog page writes out as
 * text with fixed values. The second lets the photo request fail until the workbench offers a
 * retry, then counts requests.
 */
import { openWorkbench } from './support/creation';
import { expect, journey } from './support/journey';

const DARK = '80 80 80 255';
const BRIGHT = '200 200 200 255';

journey('a print lies where its photo has room for it', async ({ page }) => {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: 'Mockups', exact: true }).click();
  // Red, green, half blue over the bright cloth, and nothing.
  const print = `255 0 0 255, 0 255 0 255, 100 100 228 255, ${BRIGHT}`;
  // Half of blue over 200 200 200 gives 100 100 227.5, rounded to 228. The fourth point has no
  // print, so the cloth stays at 200.
  const shown = {
    'A print on a flat photo': print,
    'At half the size': print,
    // Worked out without the shaders: the print gets darker with the light and the folds of the photo.
    'In the light of the cloth': `165 0 0 255, 0 165 0 255, 100 100 220 255, ${BRIGHT}`,
    'In light that is read off the photo': `139 0 0 255, 0 139 0 255, 100 100 228 255, ${BRIGHT}`,
    'On a body, behind hair': [DARK, DARK, BRIGHT, BRIGHT].join(', '),
  };
  for (const [name, colours] of Object.entries(shown)) {
    await expect(page.getByTestId(name)).toHaveText(`${DARK}, ${BRIGHT}, ${colours}`);
  }
  await expect(page.getByTestId('Without a place for the print')).toHaveText('nothing');
});

journey(
  'photos of the product that could not be had are asked for again',
  async ({ page, backend, signedInAs }) => {
    const route = 'GET /mockups';
    await signedInAs('linxi');
    await backend.failNext(route, { status: 503, times: 100 });
    await openWorkbench(page);
    await page.getByRole('tab', { name: 'Images' }).click();
    await page.getByRole('button', { name: 'Little forest lamps' }).click();
    await page.getByRole('button', { name: 'Next' }).click();
    const retry = page.getByRole('button', { name: 'Try again' });
    await expect(retry).toBeVisible();
    // Counted once the button is there, so that a rise comes after the failure. The retry may fail
    // too, as only a further request matters.
    const { length: before } = await backend.calls(route);
    await retry.click();
    await expect.poll(async () => (await backend.calls(route)).length).toBeGreaterThan(before);
  },
);
