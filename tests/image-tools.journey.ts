import { expect, journey } from './support/journey';

// The server answers that a cut-out failed, which is no failed call.
journey.use({ provoked: true });
journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

journey(
  'a picture on a product is cut out, and comes back whole',
  async ({ page, device, backend }) => {
    await device.set('photos.read', 'all');
    await backend.seed({ imageLibrary: { nextCutOuts: ['failed'] } });
    await page.goto('/');
    await page.getByTestId('home-tool-card-quick-design').click();
    await page.getByRole('button', { name: 'Upload artwork' }).click();
    const library = page.getByTestId('creation-asset-library-sheet');
    await library
      .getByRole('button', { name: /^Select album picture/ })
      .first()
      .click();
    await expect(library).toBeHidden();

    await page.getByRole('tab', { name: 'Cutout' }).click();
    const [original, subject, sticker] = ['Original', 'Subject', 'Sticker'].map((name) =>
      page.getByRole('button', { name, exact: true }),
    );
    await expect(original!).toHaveAttribute('aria-selected', 'true');
    const canvas = page.getByTestId('design-canvas');
    const whole = await canvas.screenshot();

    await subject!.click();
    await expect(page.getByText('No subject found. Try another picture.')).toBeVisible();
    await expect(original!).toHaveAttribute('aria-selected', 'true');

    await subject!.click();
    await expect(page.getByRole('button', { name: 'Cutting out' })).toBeVisible();
    await expect(sticker!).toBeDisabled();
    await expect(page.getByText('Cutout complete')).toBeVisible();
    await expect(subject!).toHaveAttribute('aria-selected', 'true');
    await expect.poll(async () => whole.equals(await canvas.screenshot())).toBe(false);

    await original!.click();
    await expect(original!).toHaveAttribute('aria-selected', 'true');
    await expect.poll(async () => whole.equals(await canvas.screenshot())).toBe(true);
  },
);
