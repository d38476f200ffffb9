import { openOwnPictures, placePhoto } from './support/creation';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

const CREATE = 'POST /gallery/tasks';

journey(
  'a picture of a design goes into a template, and is made into one new picture',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryTasks: { next: [{ duration: 3000 }] } });
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Templates' }).click();
    const tool = page.getByTestId('product-image-tool-template');
    await tool.getByRole('button', { name: /Badge club/ }).click();

    const sheet = page.getByTestId('template-generation-sheet');
    const generate = page.getByTestId('template-generation-submit').getByRole('button');
    await expect(sheet.getByText('Name of the club is required')).toBeVisible();
    await expect(sheet.getByRole('button', { name: /^In the middle：/ })).toBeDisabled();
    await sheet.getByRole('button', { name: /^Name of the club：/ }).click();
    await page
      .getByRole('textbox', { name: 'Your own words for Name of the club' })
      .fill('Night owls');
    await page.getByRole('button', { name: 'Done' }).click();
    await sheet.getByRole('button', { name: '4:3' }).click();

    // The user puts the sheet away while the server still works on it.
    const answer = await backend.holdNext(CREATE);
    await generate.dblclick();
    await expect(sheet.getByText('Creating')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(sheet).toBeHidden();
    await answer();
    await expect(rail.getByRole('progressbar')).toHaveCount(1);
    const calls = await backend.calls(CREATE);
    expect(calls).toHaveLength(1);
    expect(calls[0]!.body).toMatchObject({
      values: { club: 'Night owls', subject: { mode: 'image' } },
      aspectRatio: '4:3',
    });
  },
);

journey('where nothing is suggested, the keyboard is there', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  const rail = await openOwnPictures(page);
  await rail.getByRole('button').nth(1).click();
  await page.getByRole('tab', { name: 'Templates' }).click();
  await page.getByRole('button', { name: /Family stickers/ }).click();
  await page.getByRole('button', { name: /^Anything else/ }).click();
  const words = page.getByRole('textbox', { name: 'Your own words for Anything else' });
  await expect(words).toBeFocused();
});

journey(
  'what was filled in is there after the session has ended',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal(CREATE);
    await signedInAs('linxi');
    const rail = await openOwnPictures(page);
    await rail.getByRole('button').nth(1).click();
    await page.getByRole('tab', { name: 'Templates' }).click();
    await page.getByRole('button', { name: 'Send a postcard' }).click();
    const words = page.getByRole('textbox', { name: 'Message' });
    await words.fill('Greetings');
    await context.clearCookies();
    const generate = page.getByTestId('template-generation-submit').getByRole('button');
    await generate.click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(words).toHaveValue('Greetings');
    await generate.click();
    await expect(rail.getByRole('progressbar')).toHaveCount(1);
  },
);

journey(
  'whoever signs in next begins with a picture of their own, here in a template that is a form',
  async ({ page, backend, device, signedInAs }) => {
    await device.set('photos.read', 'all');
    await signedInAs('linxi');
    const rail = await openOwnPictures(page);
    await rail.getByRole('button', { name: 'Eat well today' }).click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await signedInAs('akin');
    // The app asks for its user when it comes back, though not every few seconds.
    await expect(async () => {
      await device.toBackground();
      await device.toForeground();
      await expect(rail.getByRole('button', { name: 'Eat well today' })).toBeHidden({
        timeout: 1500,
      });
    }).toPass({ timeout: 20_000 });

    await placePhoto(page);
    await page.getByRole('tab', { name: 'Templates' }).click();
    await page.getByRole('button', { name: 'Send a postcard' }).click();
    await page.getByRole('textbox', { name: 'Message' }).fill('Greetings');
    await page.getByTestId('template-generation-submit').getByRole('button').click();
    await expect(rail.getByRole('progressbar')).toHaveCount(1);
    const [call] = await backend.calls(CREATE);
    expect(call).toMatchObject({
      username: 'akin',
      body: { values: { words: 'Greetings', subject: { mode: 'image' } } },
    });
  },
);
