import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { expect, journey } from './support/journey';

async function openDrawings(page: Page) {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: 'Drawing', exact: true }).click();
  await page.getByTestId('drawn-file').scrollIntoViewIfNeeded();
}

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

  await openDrawings(page);
  await expect(page.getByTestId('drawn-gl')).toHaveText('51 102 153 255');
  expect(drawing).toHaveLength(1);
});

journey('a canvas and a file show the same', async ({ page }) => {
  await openDrawings(page);
  const pixels = async (testId: string) => {
    const picture = await page.getByTestId(testId).screenshot();
    return sharp(picture).removeAlpha().raw().toBuffer();
  };
  const difference = async () => {
    const [canvas, file] = [await pixels('drawn-canvas'), await pixels('drawn-file')];
    return canvas.reduce((sum, part, at) => sum + Math.abs(part - (file[at] ?? 0)), 0);
  };
  // Each draws small pictures in its own way; but one that lies a pixel beside gives 500,000.
  await expect.poll(difference).toBeLessThan(350_000);
});

journey('a picture goes into the photos and to other apps', async ({ page, device }) => {
  await device.set('photos.write', 'refused');
  await openDrawings(page);
  const save = page.getByRole('button', { name: 'Save to photos' });
  await save.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('blocked')).toBeVisible();

  await device.set('photos.write', 'all');
  await save.click();
  await expect(page.getByText('saved', { exact: true })).toBeVisible();
  const [name] = await device.calls('photos.save');
  const saved = await device.file(`file:///photos/Pictures/${name}`);
  expect(await sharp(saved).metadata()).toMatchObject({ width: 300, height: 140, format: 'png' });

  await page.getByRole('button', { name: 'Share', exact: true }).click();
  await page.getByRole('dialog', { name: 'Android' }).getByText('Cancel').click();
  await expect(page.getByText("Couldn't share")).toBeHidden();
});
