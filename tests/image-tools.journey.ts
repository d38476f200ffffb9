import { openOwnPictures, openWorkbench, placePhoto } from './support/creation';
import { expect, journey } from './support/journey';

// The server answers that a cut-out failed, which is no failed call.
journey.use({ provoked: true });
journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

journey(
  'a picture on a product is cut out, and comes back whole',
  async ({ page, device, backend }) => {
    await device.set('photos.read', 'all');
    await backend.seed({ imageLibrary: { nextCutOuts: ['failed'] } });
    await openWorkbench(page);
    await placePhoto(page, 0);

    await page.getByRole('tab', { name: 'Cutout' }).click();
    const [original, subject, sticker] = ['Original', 'Subject', 'Sticker'].map((name) =>
      page.getByRole('button', { name, exact: true }),
    );
    await expect(original!).toHaveAttribute('aria-selected', 'true');
    const canvas = page.getByTestId('design-canvas');
    const whole = await canvas.screenshot();

    await subject!.click();
    await expect(page.getByText('No subject found. Try another image.')).toBeVisible();
    await expect(original!).toHaveAttribute('aria-selected', 'true');

    await subject!.click();
    await expect(page.getByRole('button', { name: 'Cutting out' })).toBeVisible();
    await expect(sticker!).toBeDisabled();
    // It goes on while the user looks at another product.
    await page.getByRole('tab', { name: 'Products' }).click();
    await page.getByRole('radio', { name: 'Mug' }).click();
    await expect(page.getByText('Cutout complete')).toBeVisible();
    await page.getByRole('radio', { name: 'T-shirt' }).click();
    await page.getByRole('tab', { name: 'Cutout' }).click();
    await expect(subject!).toHaveAttribute('aria-selected', 'true');
    await expect.poll(async () => whole.equals(await canvas.screenshot())).toBe(false);

    await original!.click();
    await expect(original!).toHaveAttribute('aria-selected', 'true');
    await expect.poll(async () => whole.equals(await canvas.screenshot())).toBe(true);

    // It stays in its place for as long as the other one is still being decoded.
    const { x, y } = (await page.getByTestId('product-pattern-delete').boundingBox())!;
    const part = () => page.screenshot({ clip: { x: x - 20, y: y + 30, width: 30, height: 20 } });
    const before = await part();
    await page.evaluate(() => (Worker.prototype.postMessage = () => {}));
    await subject!.click();
    await expect(canvas.getByRole('progressbar')).toBeVisible();
    expect(before.equals(await part())).toBe(true);
    // One that never comes gives way to the whole picture again.
    await canvas.getByRole('button', { name: 'Show original' }).click();
    await expect(original!).toHaveAttribute('aria-selected', 'true');
    await expect.poll(async () => whole.equals(await canvas.screenshot())).toBe(true);
  },
);

journey(
  'a cut-out is paid once, however often the network fails meanwhile',
  async ({ page, backend }) => {
    const route = 'POST /image/segmentations';
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Cutout' }).click();
    const subject = page.getByRole('button', { name: 'Subject', exact: true });

    await backend.loseNextAnswer(route);
    await subject.click();
    const failure = page.getByText('The cutout failed. Please try again.');
    await expect(failure).toBeVisible();
    await expect(failure).toBeHidden();
    await backend.failNext('GET /image/segmentations/:id', 500);
    await subject.click();
    await expect(page.getByText(/^Out of service/)).toBeVisible();
    await subject.click();
    await expect(page.getByText('Cutout complete')).toBeVisible();
    const keys = (await backend.calls(route)).map(({ idempotencyKey }) => idempotencyKey);
    expect(keys).toEqual([keys[0], keys[0], keys[0]]);
  },
);

journey(
  'a cut-out that failed is begun anew, also after a lost answer',
  async ({ page, backend }) => {
    const route = 'POST /image/segmentations';
    await backend.seed({ imageLibrary: { nextCutOuts: ['failed'] } });
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Cutout' }).click();
    const subject = page.getByRole('button', { name: 'Subject', exact: true });

    await backend.loseNextAnswer(route);
    await subject.click();
    await expect(page.getByText('The cutout failed. Please try again.')).toBeVisible();
    await subject.click();
    await expect(page.getByText('No subject found. Try another image.')).toBeVisible();
    await subject.click();
    await expect(page.getByText('Cutout complete')).toBeVisible();
    const [lost, failed, done] = await backend.calls(route);
    expect(failed?.idempotencyKey).toBe(lost?.idempotencyKey);
    expect(done?.idempotencyKey).not.toBe(lost?.idempotencyKey);
  },
);

journey(
  'a cut-out that the server refuses says why, and is begun anew',
  async ({ page, backend }) => {
    const route = 'POST /image/segmentations';
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Cutout' }).click();
    const subject = page.getByRole('button', { name: 'Subject', exact: true });
    // The answer itself is a success, and only its content says no.
    await backend.failNext(route, {
      status: 200,
      code: 'NO_SUBJECT',
      message: 'Nothing to cut out',
    });
    await subject.click();
    await expect(page.getByText('Nothing to cut out')).toBeVisible();
    await subject.click();
    await expect(page.getByText('Cutout complete')).toBeVisible();
    const [refused, done] = await backend.calls(route);
    expect(done?.idempotencyKey).not.toBe(refused?.idempotencyKey);
  },
);

journey(
  'a picture in another style is paid once, and comes though the user has left meanwhile',
  async ({ page, backend }) => {
    const route = 'POST /gallery/tasks';
    await backend.seed({ galleryTasks: { next: [{ duration: 60_000 }] } });
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Styles' }).click();
    const styles = page.getByTestId('product-image-tool-style');
    await styles.getByRole('button', { name: 'Chinese style' }).click();
    await styles.getByRole('button', { name: 'Koi pond' }).click();

    await backend.loseTrackOfNext(route, 'GET /gallery/tasks');
    const confirm = page.getByTestId('artwork-style-confirm').getByRole('button');
    await confirm.click();
    await expect(page.getByText(/Couldn't start generating/)).toBeVisible();
    await confirm.click();
    await expect(confirm).toBeHidden();
    await expect(rail.getByRole('progressbar', { name: /Koi pond/ })).toContainText(/\d+%/);
    expect(await backend.calls(route)).toHaveLength(1);

    // The next step closes the tools, and the result waits for them.
    await page.getByRole('button', { name: 'Next' }).click();
    await backend.moveClock(62_000);
    await page.getByRole('button', { name: 'Back to the design' }).click();
    await expect(page.getByText(/” is ready/)).toBeVisible();
    await page.getByRole('tab', { name: 'Images' }).click();
    await expect(rail.getByRole('button').nth(1)).toHaveAttribute('aria-selected', 'true');
    // The library has it too, but it is one picture.
    await expect(rail.getByRole('button', { name: 'Koi pond' })).toHaveCount(1);
  },
);

journey('other templates take the place of those shown', async ({ page }) => {
  await openWorkbench(page);
  await page.getByRole('tab', { name: 'Images' }).click();
  await page.getByRole('button', { name: 'Little forest lamps' }).click();
  await page.getByRole('tab', { name: 'Templates' }).click();
  const first = page.getByTestId('product-image-tool-template').getByRole('button').first();
  const name = await first.textContent();
  await page.getByRole('button', { name: 'Shuffle' }).click();
  await expect(first).not.toHaveText(name!);
});

journey('a picture can be added though the library cannot be read', async ({ page, backend }) => {
  await backend.failNext('GET /user-assets', { status: 503, times: 10 });
  await openWorkbench(page);
  await page.getByRole('tab', { name: 'Images' }).click();
  await expect(page.getByRole('button', { name: 'Reload material library' })).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Add an image' })).toBeInViewport({ ratio: 1 });
});

journey(
  'a picture that was made for the user goes into a template without a second copy',
  async ({ page, backend, device }) => {
    await device.set('notifications.permission', 'granted');
    await backend.seed({ galleryTasks: { next: [{ duration: 500 }] } });
    await page.goto('/gallery/template/prompt-poster');
    await page.getByRole('button', { name: /^Message：/ }).click();
    await page.getByRole('button', { name: 'Eat well' }).click();
    await page.getByRole('button', { name: /^Generate, uses left/ }).click();
    await expect(page).toHaveURL(/\/profile/);
    await page.getByRole('tab', { name: 'Home' }).click();
    await page.getByRole('button', { name: /is ready. Open it/ }).click();
    await page.getByRole('button', { name: 'Customize' }).click();
    await page.getByRole('tab', { name: 'Templates' }).click();
    await page.getByRole('button', { name: /Badge club/ }).click();
    await expect(page.getByTestId('template-generation-sheet')).toBeVisible();
    expect(await backend.calls('POST /user-assets')).toEqual([]);
  },
);
