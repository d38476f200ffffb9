import { beginArtwork, openWorkbench } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import { pastDoubleTap } from './support/touch';

journey(
  'within two taps there is a picture in hand',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await page.goto('/');
    await beginArtwork(page);
    const sheet = page.getByTestId('creation-asset-library-sheet');
    await expect(sheet.getByText('Start new artwork with it')).toBeVisible();
    const photos = sheet.getByRole('button', { name: /^Select album picture/ });
    await expect(photos.first()).toBeVisible();
    // Those far below the screen are not drawn, and so not loaded.
    expect(await photos.count()).toBeLessThan(40);
    // While one is taken over, a finger chooses no other.
    const answer = await backend.holdNext('POST /user-assets');
    await photos.first().click();
    await photos.nth(1).click({ force: true });
    await answer();
    await expect(page).toHaveURL(/\/artwork-editor$/);
    await expect(sheet).toBeHidden();
    expect(await backend.calls('POST /user-assets')).toHaveLength(1);
  },
);

journey(
  'a photo that cannot be saved goes onto the product from this phone',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await backend.failNext('POST /user-assets', 500);
    await openWorkbench(page);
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

journey(
  'a file that is no picture is refused with the reason',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await device.set('camera.permission', 'granted');
    backend.expectRefusal('POST /user-assets');
    await openWorkbench(page);
    await page.getByRole('button', { name: 'Upload artwork' }).click();
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Take photo' }).click();
    const file = { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') };
    await (await chooser).setFiles(file);
    await expect(page.getByText("This image can't be read. Try another one.")).toBeVisible();
  },
);

journey(
  'a guest signs in first, and then lets the app see one more photo',
  async ({ page, backend }) => {
    await openWorkbench(page);
    await signIn(page, backend);
    await expect(page).toHaveURL('/');

    await page.getByTestId('home-tool-card-quick-design').click();
    await button(page, 'Upload artwork').click();
    await button(page, 'Select photos').click();
    const sheet = page.getByTestId('creation-asset-library-sheet');
    const photos = sheet.getByRole('button', { name: /^Select album picture/ });
    await expect(photos).toHaveCount(3);
    await button(page, 'Allow more').click();
    await button(page, 'Select one more photo').click();
    await expect(photos).toHaveCount(4);
    await photos.last().click();
    await expect(sheet).toBeHidden();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);

journey(
  'a workbench that opens late stays away from other screens',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await expect(page.getByTestId('home-tool-card-quick-design')).toBeVisible();
    await backend.failNext('GET /auth/get-session', { delay: 1500, times: 3 });
    await page.getByTestId('home-tool-card-quick-design').click();
    await page.getByText('View all').click();
    await expect(page).toHaveURL('/gallery/topics');
    await page.waitForTimeout(2500);
    await expect(page).toHaveURL('/gallery/topics');
  },
);

journey('a workbench that cannot open says so', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/');
  const card = page.getByTestId('home-tool-card-quick-design');
  await expect(card).toBeVisible();
  await backend.failNext('GET /auth/get-session', { loseAnswer: true, times: 5 });
  await card.click();
  await expect(page.getByText(/^Network error/)).toBeVisible();
  await expect(page).toHaveURL('/');
});

journey('a guest who presses twice is asked once to sign in', async ({ page, backend }) => {
  await page.goto('/');
  const card = page.getByTestId('home-tool-card-quick-design');
  await expect(card).toBeVisible();
  const answerFirst = await backend.holdNext('GET /auth/get-session');
  const answerSecond = await backend.holdNext('GET /auth/get-session');
  await card.click();
  await card.click();
  await answerFirst();
  // Two screens that are opened at once count as one.
  await page.waitForTimeout(700);
  await answerSecond();
  await expect(page).toHaveURL('/login');
  await page.waitForTimeout(300);
  await page.goBack();
  await expect(page).toHaveURL('/');
});

journey(
  'a photo whose upload the network breaks off is saved by another try',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await openWorkbench(page);
    await page.getByRole('button', { name: 'Upload artwork' }).click();
    const sheet = page.getByTestId('creation-asset-library-sheet');
    const photo = sheet.getByRole('button', { name: /^Select album picture/ }).nth(1);
    await expect(photo).toBeVisible();
    await backend.loseNextAnswer('POST /user-assets');
    await photo.click();
    await expect(sheet.getByText('Not saved to your library')).toBeVisible();
    await device.goOffline();
    await sheet.getByRole('button', { name: 'Retry save' }).click();
    await expect(page.getByText('Still not saved. Please try again.')).toBeVisible();
    await device.goOnline();
    await sheet.getByRole('button', { name: 'Retry save' }).click();
    await expect(sheet).toBeHidden();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);

journey(
  'a picture of the gallery goes onto a product, and a photo on top of it',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await page.goto('/discover');
    await page
      .getByTestId(/^public-post-masonry-card-/)
      .first()
      .click();
    await page.getByTestId(/-print-action$/).click();
    await expect(page).toHaveURL('/quick-design');
    const remove = page.getByTestId('product-pattern-delete');
    await expect(remove).toBeVisible();

    await page.getByRole('tab', { name: 'Images' }).click();
    await page.getByRole('button', { name: 'Add an image' }).click();
    const sheet = page.getByTestId('creation-asset-library-sheet');
    await sheet
      .getByRole('button', { name: /^Select album picture/ })
      .nth(3)
      .click();
    await expect(sheet).toBeHidden();
    const upload = page.getByRole('button', { name: 'Upload artwork' });
    await pastDoubleTap(page);
    await remove.click();
    await expect(remove).toBeVisible();
    await expect(upload).toBeHidden();
    await pastDoubleTap(page);
    await remove.click();
    await expect(upload).toBeVisible();
  },
);
