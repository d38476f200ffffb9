import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { beginArtwork } from './support/creation';
import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';

journey.beforeEach(async ({ signedInAs, device }) => {
  await signedInAs('linxi');
  await device.set('photos.read', 'all');
});

const layers = (page: Page) => page.getByTestId(/^artwork-layer-image-artwork/);
const undo = (page: Page) => page.getByRole('button', { name: 'Undo' });

/** Through the create button, to a first layer. */
async function beginWithLayer(
  page: Page,
  picture: string | RegExp = /^Select album picture/,
): Promise<void> {
  if (!page.url().startsWith('http')) await page.goto('/');
  await beginArtwork(page);
  const sheet = page.getByTestId('creation-asset-library-sheet');
  await sheet.getByRole('button', { name: picture }).first().click();
  await expect(layers(page)).toHaveCount(1);
  await expect(sheet).toBeHidden();
}

async function addLayer(page: Page, index: number): Promise<void> {
  await page.getByRole('tab', { name: 'Images' }).click();
  await page.getByTestId('artwork-pattern-strip').getByRole('button').nth(index).click();
}

const middleOf = async (page: Page, index: number) => {
  const box = (await layers(page).nth(index).boundingBox())!;
  return { x: box.x + box.width / 2, y: box.y + box.height / 2, width: box.width };
};

journey(
  'layers become one picture, whose pixels are where the canvas had them',
  async ({ page, touch, device }) => {
    await beginWithLayer(page);
    await addLayer(page, 1);
    await addLayer(page, 2);
    await expect(layers(page)).toHaveCount(3);

    // Smaller by its corner, then away from the middle.
    const handle = page.getByTestId('artwork-layer-rotate-handle');
    const whole = await middleOf(page, 2);
    await touch.drag(handle, { x: whole.x + whole.width / 8, y: whole.y + whole.width / 8 });
    await expect.poll(async () => (await middleOf(page, 2)).width).toBeLessThan(whole.width / 3);
    await touch.drag({ x: whole.x, y: whole.y }, { x: whole.x - 70, y: whole.y - 60 });
    await expect.poll(async () => (await middleOf(page, 2)).x).toBeLessThan(whole.x - 50);
    const moved = await middleOf(page, 2);

    await undo(page).click();
    await expect.poll(async () => (await middleOf(page, 2)).x).toBeCloseTo(whole.x, 0);
    await page.getByRole('button', { name: 'Redo' }).click();
    await expect.poll(async () => (await middleOf(page, 2)).x).toBeCloseTo(moved.x, 0);

    const canvas = (await page.getByTestId('artwork-canvas-capture').boundingBox())!;
    const onScreen = await page.screenshot({ clip: canvas });
    await page.getByRole('button', { name: 'Done', exact: true }).click();
    await expect(page.getByText('Saved to your asset library').first()).toBeVisible();
    await page.getByRole('button', { name: 'Save to photos' }).click();
    await expect(page.getByText('Saved to your photos').first()).toBeVisible();

    const [saved] = (await device.calls('photos.save')) as string[];
    const picture = await device.file(`file:///photos/Pictures/${saved}`);
    const { width } = await sharp(picture).metadata();
    expect(width).toBe(1080);
    const { x, y } = { x: moved.x - canvas.x, y: moved.y - canvas.y };
    // Beside the figure of the small layer, and on the one below it.
    for (const at of [
      { x: x - 0.36 * moved.width, y },
      { x: x + 2 * moved.width, y },
    ]) {
      const shown = await colourAt(onScreen, at, canvas.width);
      expect(await colourAt(picture, at, canvas.width)).toEqual(shown);
    }

    // The back button belongs to the screen in front.
    const product = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo: product });
    await expect(page).toHaveURL(/koi-tee/);
    await page.keyboard.press('Escape');
    await page.goBack();
    await expect(page.getByText('Put it on a product')).toBeVisible();
  },
);

async function colourAt(file: Buffer, at: { x: number; y: number }, canvasWidth: number) {
  const { width = 0 } = await sharp(file).metadata();
  const scale = width / canvasWidth;
  const [left, top] = [Math.round(at.x * scale), Math.round(at.y * scale)];
  const spot = await sharp(file)
    .extract({ left, top, width: 2, height: 2 })
    .removeAlpha()
    .raw()
    .toBuffer();
  return [...spot.subarray(0, 3)].map((value) => Math.round(value / 32));
}

journey(
  'a style that ends after the editor was left is there on return',
  async ({ page, backend }) => {
    await backend.seed({ galleryTasks: { next: [{ duration: 3000 }] } });
    await beginWithLayer(page, 'Select material Little forest lamps');
    await page.getByRole('tab', { name: 'Styles' }).click();
    await page.getByRole('button', { name: 'Gentle monsters' }).click();
    await page.getByTestId('artwork-style-confirm').getByRole('button').click();
    await expect(page.getByRole('progressbar', { name: /Gentle monsters/ })).toBeVisible();
    await page.getByRole('button', { name: 'Close the editor' }).click();
    await page.waitForTimeout(4000);

    await beginWithLayer(page, 'Select material Little forest lamps');
    await expect(page.getByText('“Gentle monsters” is ready')).toBeVisible();
    const canvas = page.getByTestId('artwork-canvas-capture');
    const inStyle = await canvas.screenshot();
    await undo(page).click();
    await expect.poll(async () => inStyle.equals(await canvas.screenshot())).toBe(false);
    await page.getByRole('button', { name: 'Redo' }).click();
    await expect.poll(async () => inStyle.equals(await canvas.screenshot())).toBe(true);
  },
);

journey('a double tap adds one layer, and removes one', async ({ page }) => {
  await beginWithLayer(page);
  const pictures = page.getByTestId('artwork-pattern-strip').getByRole('button');
  await page.getByRole('tab', { name: 'Images' }).click();
  await pictures.nth(1).dblclick();
  await expect(layers(page)).toHaveCount(2);
  await pastDoubleTap(page);
  await pictures.nth(1).click();
  await expect(layers(page)).toHaveCount(3);
  await pastDoubleTap(page);
  const { x, y } = (await page.getByRole('button', { name: 'Delete layer' }).boundingBox())!;
  await page.mouse.dblclick(x + 24, y + 24);
  await expect(layers(page)).toHaveCount(2);
});

journey('on a low screen, undo and redo lie beside the corners of a layer', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await beginWithLayer(page, 'Select material Little forest lamps');
  const [corner, redo] = await Promise.all(
    ['Flip horizontally', 'Redo'].map((name) => page.getByRole('button', { name }).boundingBox()),
  );
  expect(corner!.y + corner!.height).toBeLessThanOrEqual(redo!.y + 1);
});

journey('without a network the layers stay in sight', async ({ page, device }) => {
  await beginWithLayer(page);
  const spot = async () =>
    colourAt(await layers(page).first().screenshot(), { x: 30, y: 100 }, 310);
  await expect(layers(page).locator('img')).toHaveJSProperty('complete', true);
  const [before, empty] = [await spot(), [7, 7, 7]];
  expect(before).not.toEqual(empty);
  await device.goOffline();
  const done = page.getByRole('button', { name: 'Done', exact: true });
  await done.click();
  await expect(page.getByText("Couldn't export artwork. Try again.")).toBeVisible();
  await expect(done).toBeEnabled();
  await expect.poll(spot).toEqual(before);

  await addLayer(page, 2);
  await page.getByRole('tab', { name: 'Templates' }).click();
  // Nobody can look for those that suit the layer, so the popular ones take their place.
  const templates = page.getByTestId(/^artwork-template-trigger/);
  await expect(templates.first()).toBeVisible();
  const popular = await templates.first().getAttribute('aria-label');
  await device.goOnline();
  await expect(templates.first()).not.toHaveAccessibleName(popular!);
});

journey('while a photo is prepared for a template, no other opens', async ({ page, backend }) => {
  await beginWithLayer(page);
  // A layer that the library does not have.
  await backend.failNext('POST /user-assets', 500);
  await page.getByRole('tab', { name: 'Images' }).click();
  await page.getByRole('button', { name: 'Upload artwork' }).click();
  const library = page.getByTestId('creation-asset-library-sheet');
  await library
    .getByRole('button', { name: /^Select album picture/ })
    .first()
    .click();
  await library.getByRole('button', { name: 'Continue' }).click();
  await expect(layers(page)).toHaveCount(2);

  const upload = await backend.holdNext('POST /user-assets');
  await page.getByRole('tab', { name: 'Templates' }).click();
  const templates = page.getByTestId(/^artwork-template-trigger/);
  const name = await templates.first().getAttribute('aria-label');
  await templates.first().click();
  await templates.nth(1).click();
  await upload();
  const sheet = page.getByRole('dialog').filter({ hasText: 'Create from a template' });
  await expect(sheet.getByText(name ?? '', { exact: true })).toBeVisible();
});

journey('a second finger belongs to the view, and the layer goes back', async ({ page, touch }) => {
  await beginWithLayer(page);
  const before = await middleOf(page, 0);
  await touch.pinch({ x: before.x, y: before.y }, { scale: 2 });
  await expect
    .poll(async () => (await middleOf(page, 0)).width)
    .toBeGreaterThan(before.width * 1.5);
  await expect(undo(page)).toBeDisabled();
  await expect(page.getByTestId('artwork-layer-selection-frame')).toBeVisible();
});

journey('a cut-out goes onto its layer, and the artwork onto a product', async ({ page }) => {
  await beginWithLayer(page);
  // One that runs belongs to its own artwork.
  await page.getByRole('button', { name: 'Subject' }).click();
  await page.getByRole('button', { name: 'Close the editor' }).click();
  await beginWithLayer(page);
  await page.getByRole('button', { name: 'Subject' }).click();
  await expect(page.getByText('Cutout complete')).toBeVisible();
  await undo(page).click();
  await expect(page.getByRole('button', { name: 'Original' })).toHaveAttribute(
    'aria-selected',
    'true',
  );

  // What was left is still there.
  await page.getByRole('button', { name: 'Close the editor' }).click();
  await page.goForward();
  await expect(layers(page)).toHaveCount(1);
  await page.getByRole('button', { name: 'Done', exact: true }).click();
  await page.getByTestId('product-grid-card-hoodie').click();
  await expect(page).toHaveURL('/quick-design');
  await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
});
