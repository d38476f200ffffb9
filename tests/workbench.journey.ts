import type { Locator } from '@playwright/test';

import { drawMockups, openOwnPictures, openWorkbench, placePhoto } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';

journey.beforeEach(async ({ signedInAs, device }) => {
  await signedInAs('linxi');
  await device.set('photos.read', 'all');
});

journey(
  'a picture becomes one product, though the network fails and then answers are lost',
  async ({ page, backend, device }) => {
    journey.slow();
    const route = 'POST /beta-products/print-on-demand';
    await openWorkbench(page);
    await placePhoto(page);
    await drawMockups(page);
    await device.goOffline();
    await page.getByRole('button', { name: 'Create the product' }).click();
    await expect(page.getByText('Check your connection and try again.')).toBeVisible();
    await device.goOnline();
    const hidesIn = 'GET /creator/products';
    await backend.failNext(route, { delay: 4000, loseAnswer: true, hidesIn });
    await page.getByRole('button', { name: 'Create the product again' }).click();
    const sent = async () => (await backend.calls(route)).length;
    await expect.poll(sent, { timeout: 90_000 }).toBe(1);
    // Who is elsewhere by then is told as well.
    const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await expect(page).toHaveURL(/koi-tee/);
    await expect(page.getByLabel("Couldn't create the product")).toBeVisible();
    await page.goBack();
    await expect(page.getByText('Product creation failed')).toBeVisible();
    await page.getByRole('button', { name: 'Create the product again' }).click();
    // All pictures go up once more.
    await expect(page).toHaveURL(/\/product\/mockup\/made-1\?color=white&surfaces=front/, {
      timeout: 90_000,
    });
    await expect(page.getByTestId('product-sheet')).toContainText('Buy now');

    // Unchanged, the design leads to the same product and makes no other.
    await page.getByRole('button', { name: 'Back' }).click();
    await page.getByRole('button', { name: 'See the product' }).click();
    await expect(page).toHaveURL(/\/product\/mockup\/made-1/);
    expect(await backend.calls(route)).toHaveLength(1);
  },
);

journey(
  'the app ends while a product is being made, and the same design makes no second one',
  async ({ page, backend }) => {
    const route = 'POST /beta-products/print-on-demand';
    const create = async () => {
      const rail = await openOwnPictures(page);
      await rail.getByRole('button', { name: 'Little forest lamps' }).click();
      await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
      await drawMockups(page);
      await page.getByRole('button', { name: 'Create the product' }).click();
    };
    const answer = await backend.holdNext(route);
    await create();
    await expect.poll(async () => (await backend.calls(route)).length).toBe(1);
    // The server goes on without the app.
    await page.goto('/pictures/art/koi/1/30x30.jpg');
    await answer();

    await create();
    await expect(page).toHaveURL(/\/product\/mockup\/made-1\?/);
    expect(await backend.calls(route)).toHaveLength(1);
  },
);

journey('a session that has ended is renewed on the way', async ({ page, context, backend }) => {
  await openWorkbench(page);
  await placePhoto(page);
  await drawMockups(page);
  await context.clearCookies();
  backend.expectRefusal('POST /upload');
  await page.getByRole('button', { name: 'Create the product' }).click();
  await expect(page.getByText('Please sign in first')).toBeVisible();
  await page.getByRole('button', { name: 'Create the product again' }).click();
  await expect(page).toHaveURL('/login?redirect=%2Fquick-design');
});

journey('each printed side needs a picture, and one side is printed alone', async ({ page }) => {
  await openWorkbench(page);
  await placePhoto(page);
  await button(page, 'Two-sided').click();
  await button(page, 'Next').click();
  await expect(page.getByText('Add an image to each printed side first')).toBeVisible();

  await button(page, 'Back').click();
  await expect(button(page, 'Upload artwork')).toBeVisible();
  await button(page, 'Single-sided').click();
  await expect(button(page, 'Back')).toHaveAttribute('aria-selected', 'true');
  await expect(button(page, 'Next')).toBeDisabled();
  await button(page, 'Front').click();
  await drawMockups(page);

  // The phone's back button.
  await page.keyboard.press('Escape');
  await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
});

/** How it looks once nothing in it moves any more. */
async function settled(place: Locator): Promise<Buffer> {
  let last = await place.screenshot();
  await expect(async () => {
    const before = last;
    last = await place.screenshot();
    expect(last.equals(before)).toBe(true);
  }).toPass();
  return last;
}

journey('the product turns over with its pictures on it', async ({ page, touch }) => {
  await openWorkbench(page);
  await placePhoto(page, 1);
  await button(page, 'Two-sided').click();
  await button(page, 'Back').click();
  await placePhoto(page, 2);
  const canvas = page.getByTestId('design-canvas');
  const shows = (picture: Buffer) =>
    expect.poll(async () => (await canvas.screenshot()).equals(picture)).toBe(true);
  const back = await settled(canvas);
  await button(page, 'Front').click();
  const front = await settled(canvas);
  await button(page, 'Back').click();
  await shows(back);

  // From now on, no picture could be decoded again.
  await page.evaluate(() => (Worker.prototype.postMessage = () => {}));
  await button(page, 'Front').click();
  await shows(front);

  // The finger that is on one side does not move what is on the other.
  const { x, y } = (await page.getByTestId('product-pattern-delete').boundingBox())!;
  const turn = () => button(page, 'Back').dispatchEvent('click');
  await touch.drag({ x, y: y + 60 }, { x: x + 60, y: y + 90 }, { meanwhile: turn });
  await shows(back);
});

journey('the design is whole as soon as the next step leads back to it', async ({ page }) => {
  await openWorkbench(page);
  await placePhoto(page);
  const canvas = page.getByTestId('design-canvas');
  const there = async () => {
    await button(page, 'Next').click();
    await expect(canvas).toBeHidden();
  };
  const andBack = async () => {
    await button(page, 'Back to the design').click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  };
  await there();
  await andBack();
  const picture = await settled(canvas);
  await there();
  // From now on, only the two photos of the product could be decoded again.
  await page.evaluate(() => {
    const { postMessage } = Worker.prototype;
    let left = 2;
    Worker.prototype.postMessage = function (message: unknown) {
      left -= 1;
      if (left >= 0) postMessage.call(this, message);
    };
  });
  await andBack();
  await expect.poll(async () => (await canvas.screenshot()).equals(picture)).toBe(true);
});

journey('the product that was chosen stays in sight', async ({ page }) => {
  await page.setViewportSize({ width: 250, height: 700 });
  await page.goto('/quick-design');
  const cushion = page.getByRole('radio', { name: 'Cushion' });
  await cushion.click();
  // With the photo of another product, its tools come anew.
  await expect(page.getByRole('button', { name: 'Single-sided' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Upload artwork' })).toBeVisible();
  await expect(cushion).toBeInViewport({ ratio: 1 });
});

journey('a product comes back, though the one after it was never seen', async ({ page }) => {
  await openWorkbench(page);
  for (const name of ['Hoodie', 'T-shirt']) {
    await page.getByRole('radio', { name }).click();
    await expect(page.getByTestId('design-canvas').locator('canvas')).toBeVisible();
  }
  const answer = await page.evaluateHandle(() => {
    const { postMessage } = Worker.prototype;
    Worker.prototype.postMessage = () => {};
    return () => (Worker.prototype.postMessage = postMessage);
  });
  await page.getByRole('radio', { name: 'Hoodie' }).click();
  await expect(button(page, 'Upload artwork')).toBeHidden();
  await expect(page.getByTestId('design-canvas').getByRole('progressbar')).toBeVisible();
  await answer.evaluate((resume) => void resume());
  await page.getByRole('radio', { name: 'T-shirt' }).click();
  await expect(button(page, 'Upload artwork')).toBeVisible();
});

journey('a photo of the product that fails once comes by itself', async ({ page, backend }) => {
  await backend.failNext('GET /product-photos/tshirt/front/white.jpg', 503);
  await openWorkbench(page);
  await expect(page.getByRole('button', { name: 'Upload artwork' })).toBeVisible();
});

journey('a finger moves the picture, and edits are kept as a draft', async ({ page, touch }) => {
  await openWorkbench(page);
  await placePhoto(page);
  const corner = page.getByTestId('product-pattern-delete');
  const undo = page.getByRole('button', { name: 'Undo' });
  await expect(undo).toBeDisabled();
  const before = (await corner.boundingBox())!;
  const inside = { x: before.x, y: before.y + 60 };
  await touch.drag(inside, { x: inside.x + 30, y: inside.y + 50 });
  await expect.poll(async () => (await corner.boundingBox())!.y - before.y).toBeGreaterThan(25);
  await undo.click();
  await expect.poll(async () => (await corner.boundingBox())!.y - before.y).toBeCloseTo(0, 0);

  await page.getByRole('button', { name: 'Redo' }).click();
  await page.getByRole('button', { name: 'Close product workbench' }).click();
  await page.getByRole('textbox', { name: 'Draft name' }).fill('Mushrooms');
  await page.getByRole('button', { name: 'Save Draft' }).click();
  await expect(page.getByText('Draft saved')).toBeVisible();
  await expect(page.getByTestId('home-tool-card-quick-design')).toBeVisible();
});

journey(
  'a picture is selected by its name, and a double tap deletes it alone',
  async ({ page }) => {
    await openWorkbench(page);
    await placePhoto(page);
    await page.getByRole('tab', { name: 'Images' }).click();
    await page.getByTestId('product-artwork-asset-strip').getByRole('button').nth(1).click();
    const remove = page.getByTestId('product-pattern-delete');
    // Both lie at the same place, and so do their buttons.
    await expect(button(page, 'Undo')).toBeEnabled();
    await expect(button(page, 'Layer 2')).toHaveAttribute('aria-selected', 'true');
    await button(page, 'Layer 1').press('Enter');
    await expect(button(page, 'Layer 1')).toHaveAttribute('aria-selected', 'true');
    await pastDoubleTap(page);
    await remove.dblclick();
    await expect(remove).toBeVisible();
    await pastDoubleTap(page);
    await remove.click();
    await expect(button(page, 'Upload artwork')).toBeVisible();
  },
);

journey('a small picture is moved by its middle', async ({ page, touch }) => {
  await openWorkbench(page);
  await placePhoto(page);
  await page.getByRole('tab', { name: 'Placement' }).click();
  await button(page, 'Left chest').click();
  // In the middle of that place, in pixels of the product's photo, which is 1000 wide.
  const [x, y] = [600, 491];
  const canvas = (await page.getByTestId('design-canvas').boundingBox())!;
  const ratio = (canvas.width - 32) / 1000;
  const middle = { x: canvas.x + 16 + x * ratio, y: canvas.y + 8 + y * ratio };
  await pastDoubleTap(page);
  await page.mouse.click(middle.x, middle.y);

  const placesOf = () =>
    Promise.all(
      ['product-pattern-delete', 'product-pattern-turn'].map((id) =>
        page.getByTestId(id).boundingBox(),
      ),
    );
  const before = await placesOf();
  await touch.drag(middle, { x: middle.x - 60, y: middle.y + 60 });
  const moves = async () =>
    (await placesOf()).map((box, index) => Math.round(box!.x - before[index]!.x));
  await expect.poll(async () => Math.max(...(await moves()))).toBeLessThan(-30);
  expect(new Set(await moves()).size).toBe(1);
});

journey('ready places keep clear of the edges', async ({ page, touch }) => {
  await openWorkbench(page);
  await placePhoto(page);
  await page.getByRole('tab', { name: 'Placement' }).click();
  const warning = page.getByText(/cut off$/);
  const corner = page.getByTestId('product-pattern-delete');
  const first = (await corner.boundingBox())!;
  for (const place of ['Full', 'Left chest']) {
    const { x, y } = (await corner.boundingBox())!;
    await touch.drag({ x, y: y + 60 }, { x: x + 90, y: y + 60 });
    await expect(warning).toBeVisible();
    await button(page, place).click();
    await expect(warning).toHaveCount(0);
  }
  await button(page, 'Reset position').click();
  const across = async () => Math.abs((await corner.boundingBox())!.x - first.x);
  await expect.poll(across).toBeLessThan(1);
});

journey('the preview shows the design once the photographs are there', async ({ page }) => {
  let showPhotographs = () => {};
  const photographs = new Promise<void>((resolve) => (showPhotographs = resolve));
  await page.route(/\/mockups\?category=tshirt$/, async (route) => {
    await photographs;
    await route.continue();
  });
  const rail = await openOwnPictures(page);
  const asset = rail.getByRole('button', { name: 'Little forest lamps' });
  await asset.click();
  await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  await pastDoubleTap(page);
  await asset.click();
  await expect(page.getByRole('button', { name: 'Undo' })).toBeEnabled();
  await pastDoubleTap(page);
  // The other one of the same picture stays.
  await page.getByTestId('product-pattern-delete').click();

  await page.getByRole('button', { name: 'Preview' }).click();
  await expect(page.getByText('On the product')).toBeVisible();
  showPhotographs();
  await expect(page.getByText('White  ·  1/3')).toBeVisible();
  const pages = page.getByTestId('mockup-preview-list');
  await expect(pages.getByTestId(/^mockup-preview-loading/)).toHaveCount(0);
  await page.getByRole('button', { name: 'Next image' }).click();
  await expect(page.getByText('Black  ·  2/3')).toBeVisible();
});

journey('previews fit a phone that is open, and then one that is closed', async ({ page }) => {
  await page.setViewportSize({ width: 700, height: 800 });
  await openWorkbench(page);
  await placePhoto(page);
  await button(page, 'Preview').click();
  await expect(page.getByText('White  ·  1/3')).toBeInViewport({ ratio: 1 });
  await button(page.getByRole('dialog', { name: 'On the product' }), 'Close').click();
  await button(page, 'Next').click();
  const cards = button(page, 'White, Front');
  await expect(cards).toHaveCount(2);
  await page.setViewportSize({ width: 380, height: 900 });
  for (const card of await cards.all()) await expect(card).toBeInViewport({ ratio: 1 });
});

journey('the preview waits for a picture that is slow to load', async ({ page, backend }) => {
  const rail = await openOwnPictures(page);
  const asset = rail.getByRole('button', { name: 'Little forest lamps' });
  await expect(asset.locator('img')).toHaveJSProperty('complete', true);
  const load = await backend.holdNext('GET /pictures/cut-out/mushrooms/m2.png');
  await asset.click();
  await page.getByRole('button', { name: 'Preview' }).click();
  await expect(page.getByText('White  ·  1/3')).toBeVisible();
  // Longer than the canvas is asked for it.
  await page.waitForTimeout(4000);
  await load();
  await expect(page.getByTestId(/^mockup-preview-loading/)).toHaveCount(0);
});

journey(
  'pictures of the product that fail offline come with the connection',
  async ({ page, device }) => {
    await openWorkbench(page);
    await placePhoto(page);
    await device.goOffline();
    await page.getByRole('button', { name: 'Next' }).click();
    await expect(page.getByText('Generating images')).toBeVisible();
    // Long enough for all of them to be given up.
    await page.waitForTimeout(4000);
    await device.goOnline();
    const create = page.getByRole('button', { name: 'Create the product' });
    await expect(create).toBeEnabled({ timeout: 90_000 });
  },
);
