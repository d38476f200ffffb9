/*
 * Changes a person's avatar, banner, name, bio, ID and list switches, and checks that each screen
 * shows what the server holds. Many journeys disturb the saving on purpose: the answer is held,
 * refused or lost, and the screen must still end in the right state. A lost answer differs from a
 * failure in that the change has been made, so it has to count as saved. Reloading or opening an
 * address anew then shows what was really stored, while moving by buttons keeps the state of the
 * running app.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { bottomTab, button } from './support/find';
import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';

const picture = (page: Page, name: string) => page.locator(`img[src*="${name}"]`).first();

journey(
  'a chosen avatar shows on every screen, and one that is gone leaves the list',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/profile');
    await page.goto('/settings');
    await button(page, 'Edit profile').click();
    await button(page, 'Tap to change avatar').click();
    await expect(button(page, 'Save')).toBeDisabled();
    await button(page, 'people-17').click();
    await expect(page.getByText('From “People”. Save to use it.')).toBeVisible();
    await button(page, 'Animals').click();
    await expect(page.getByText('From “Animals”. Save to use it.')).toBeVisible();

    // The avatar is withdrawn only after the list has loaded and the choice was made, so the app
    // still offers it and learns of the loss from the refusal.
    await backend.seed({ profileChanges: { withdrawnAvatars: ['avatar-people-17'] } });
    backend.expectRefusal('PATCH /user/avatar');
    await button(page, 'Save').click();
    await expect(page.getByText('This avatar is no longer available.')).toBeVisible();
    await button(page, 'People').click();
    await expect(button(page, 'people-16')).toBeVisible();
    // The neighbour is awaited first. Otherwise the missing avatar would also count as hidden
    // while the list is still empty.
    await expect(button(page, 'people-17')).toBeHidden();

    await button(page, 'people-3').click();
    await button(page, 'Save').click();
    await expect(page.getByText('Avatar updated')).toBeVisible();
    await expect(page).toHaveURL('/settings/profile-edit');
    await expect(picture(page, 'people-3')).toBeVisible();
    // Opening the address loads the app afresh, so the avatar now comes from what was stored and
    // not from the state left by saving.
    await page.goto('/profile');
    await expect(picture(page, 'people-3')).toBeVisible();
  },
);

/** As a phone takes it, with the place where it was taken. */
const takePhoto = (background: string) =>
  sharp({ create: { width: 60, height: 60, channels: 3, background } })
    .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '31/1 13/1 0/1' } })
    .jpeg()
    .toBuffer();

async function choosePhoto(page: Page, row: string, background = 'teal') {
  // Waiting for the chooser starts before the click, as an event that fires earlier would be
  // missed. The promise is awaited only afterwards, since the click is what opens the chooser. The
  // function returns once the file is handed over, so callers wait for the outcome themselves.
  const chooser = page.waitForEvent('filechooser');
  await button(page, row).click();
  const file = { name: 'me.jpg', mimeType: 'image/jpeg', buffer: await takePhoto(background) };
  await (await chooser).setFiles(file);
}

journey(
  'own photos become avatar and banner, and tell nobody where they were taken',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/settings/profile-edit');
    await button(page, 'Tap to change avatar').click();
    // Only the first upload is refused. The same choice is made again below and goes through,
    // which shows that a refusal leaves the screen usable.
    await backend.failNext('POST /gallery/avatar', { status: 422, code: 'CONTENT_REJECTED' });
    await choosePhoto(page, 'Upload your own photo');
    await expect(page.getByText("This didn't pass review.")).toBeVisible();
    await choosePhoto(page, 'Upload your own photo');
    await expect(page.getByText('Avatar updated')).toBeVisible();
    await expect(picture(page, '/uploads/')).toBeVisible();

    await button(page, 'Profile banner, Not set yet').click();
    await expect(page.getByText('No banner yet')).toBeVisible();
    await choosePhoto(page, 'Choose a banner photo');
    await expect(page.getByText('Banner updated')).toBeVisible();
    await button(page, 'Profile banner, Set').click();
    await expect(
      page.getByTestId('profile-banner-preview').locator('img[src*="/uploads/"]'),
    ).toBeVisible();

    const uploads = [
      ...(await backend.calls('POST /gallery/avatar')),
      ...(await backend.calls('POST /gallery/banner')),
    ].flatMap(({ files }) => files);
    // Two avatars and one banner: the refused avatar was sent as well, so it must be free of the
    // place too.
    expect(uploads).toHaveLength(3);
    // Each photo is created with GPS data, so its absence in the received bytes shows that it was
    // removed before sending.
    for (const { bytes } of uploads) {
      expect((await sharp(Buffer.from(bytes, 'base64')).metadata()).exif).toBeUndefined();
    }
  },
);

journey('what stands on a white banner can be read', async ({ page, signedInAs }) => {
  await signedInAs('shuyao');
  await page.goto('/settings/profile-edit/banner');
  await choosePhoto(page, 'Choose a banner photo', 'white');
  await expect(page.getByText('Banner updated')).toBeVisible();
  for (const path of ['/profile', '/gallery/author/shuyao']) {
    await page.goto(path);
    await expect(picture(page, '/uploads/')).toBeVisible();
    const followers = page.getByRole('button', { name: /^View followers/ });
    // The words are of a middle grey, which needs a dark ground.
    await expect(async () => {
      // The dominant colour is the most frequent one, which is the ground and not the thin
      // letters. If its strongest channel is below 64 of 255 it is dark, although the banner
      // behind it is white. The picture is taken repeatedly, as the banner may still be loading.
      const { dominant } = await sharp(await followers.screenshot()).stats();
      expect(Math.max(dominant.r, dominant.g, dominant.b)).toBeLessThan(64);
    }).toPass({ timeout: 5000 });
  }
});

journey(
  'a profile that comes late wipes nothing that was typed',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    // The hold is set before the page opens, so the text is typed while the profile is still
    // missing. The field is checked after the release, when the arriving profile could overwrite
    // it.
    const answer = await backend.holdNext('GET /user/profile');
    await page.goto('/settings/profile-edit/description');
    const field = page.getByRole('textbox');
    await field.fill('I draw moss');
    await answer();
    await expect(button(page, 'Save')).toBeEnabled();
    await expect(field).toHaveValue('I draw moss');

    // The server has it, but the app does not hear of it.
    await backend.loseNextAnswer('PATCH /user/profile');
    await button(page, 'Save').click();
    await expect(page.getByText('Saved', { exact: true })).toBeVisible();
    await page.goto('/settings/profile-edit');
    await expect(button(page, 'Bio, I draw moss')).toBeVisible();
  },
);

journey(
  'a name is saved with the keyboard, once, and closes no other screen',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings');
    await button(page, 'Edit profile').click();
    await button(page, 'Nickname, 林溪').click();
    const field = page.getByRole('textbox', { name: 'Enter nickname' });
    await field.fill('  ');
    await expect(button(page, 'Save')).toBeDisabled();
    // The spaces around the name are meant to go: the row is later expected to read “Lin Xi”
    // without them, while spaces alone could not be saved.
    await field.fill(' Lin Xi ');
    const answer = await backend.holdNext('PATCH /user/profile');
    // Both presses fall into the time while the first answer is held, so a second request would be
    // counted at the end. Going back then closes the screen early, and the late success must not
    // close the one beneath it, which the address confirms.
    await field.press('Enter');
    await field.press('Enter');
    await page.goBack();
    await answer();
    await expect(page.getByText('Saved', { exact: true })).toBeVisible();
    await expect(button(page, 'Nickname, Lin Xi')).toBeVisible();
    await expect(page).toHaveURL('/settings/profile-edit');
    expect(await backend.calls('PATCH /user/profile')).toHaveLength(1);
  },
);

journey(
  'a new Parvelo ID is checked, confirmed and final; old links go on leading there',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings/profile-edit');
    await button(page, 'Parvelo ID, linxi').click();
    const field = page.getByRole('textbox', { name: 'Enter a new Parvelo ID' });
    // With 6 characters the length is allowed, so it is the hyphen that breaks the rule.
    await field.fill('lin-xi');
    await expect(page.getByText('Use 6 to 15 letters, digits or underscores')).toBeVisible();
    // The existing name is written in lower case, so this also shows that capitals don't make an
    // ID a different one.
    await field.fill('Shuyao');
    await expect(page.getByText('This Parvelo ID is taken')).toBeVisible();
    await field.fill('Moss_2026');
    await expect(button(page, 'Save')).toBeEnabled();

    // Somebody else is faster.
    await backend.seed({ people: [{ username: 'moss_2026' }] });
    // The name was still free when Save became enabled, so only the server can notice the clash,
    // at the moment of saving.
    backend.expectRefusal('PUT /username');
    await button(page, 'Save').click();
    await button(page, 'Confirm submit').click();
    await expect(page.getByText('This Parvelo ID is taken').first()).toBeVisible();
    await expect(button(page, 'Save')).toBeDisabled();

    await field.fill('Moss_Lin');
    await button(page, 'Save').click();
    await expect(page.getByText('Once it is “Moss_Lin”')).toBeVisible();
    await backend.loseNextAnswer('PUT /username');
    await button(page, 'Confirm submit').click();
    await expect(page.getByText('Parvelo ID changed')).toBeVisible();
    await button(page, 'Parvelo ID, Moss_Lin').click();
    await expect(page.getByText('You can change your Parvelo ID once')).toBeVisible();
    await expect(button(page, 'Save')).toBeHidden();

    const former = await page.request.get('/api/gallery/users/linxi');
    // The old ID still finds the person. The server gives the new one in lower case, while the
    // screen keeps the spelling that was typed.
    expect((await former.json()).data.username).toBe('moss_lin');
  },
);

journey(
  'the switches of the lists say what holds, also after a lost answer',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings/privacy');
    const followers = page.getByRole('switch', { name: 'Show followers list' });
    const following = page.getByRole('switch', { name: 'Show following list' });
    const answer = await backend.holdNext('PATCH /user/profile');
    await followers.click();
    await expect(followers).not.toBeChecked();
    // While one change is on its way the other switch is locked, so two changes can't overtake
    // each other. The pressed switch moves at once, without waiting for the answer.
    await expect(following).toBeDisabled();
    await answer();
    await expect(following).toBeEnabled();
    await expect(followers).not.toBeChecked();

    await backend.failNext('PATCH /user/profile', 500);
    await following.click();
    await expect(page.getByText("Couldn't save this setting. Please try again.")).toBeVisible();
    // After a true failure the switch returns to its former position, unlike after the lost answer
    // below, where the change was stored and has to stand.
    await expect(following).toBeChecked();

    await backend.loseNextAnswer('PATCH /user/profile');
    await following.click();
    await expect(following).toBeEnabled();
    await expect(following).not.toBeChecked();
    await page.reload();
    await expect(followers).not.toBeChecked();
    await expect(following).not.toBeChecked();
  },
);

journey(
  'a new name stands in lists that were read before it',
  async ({ page, backend, signedInAs }) => {
    const works = [{ id: 'moon', author: 'linxi', title: 'Moon', status: 'PUBLISHED' as const }];
    const posts = [{ id: 'note', author: 'linxi', workIds: ['moon'] }];
    await backend.seed({ galleryWorks: { works }, galleryPosts: { clear: true, posts } });
    await signedInAs('linxi');
    await page.goto('/discover');
    const tab = (name: string) => bottomTab(page, name);
    // The old name must have been on screen once, so that the list is known to be read before the
    // change. From here on only buttons and tabs are used, because opening an address would reload
    // the list and prove nothing.
    await expect(page.getByText('林溪')).toBeVisible();
    // Until the app knows who is signed in, a press does nothing.
    await expect(tab('Messages')).toContainText(/\d/);
    await tab('Me').click();
    await button(page, 'Settings').click();
    await button(page, 'Edit profile').click();
    await button(page, 'Nickname, 林溪').click();
    await page.getByRole('textbox', { name: 'Enter nickname' }).fill('Lin Xi');
    await button(page, 'Save').click();
    await expect(button(page, 'Nickname, Lin Xi')).toBeVisible();
    // Screens beneath the current one may keep their own Back button in the page, so the last
    // match is pressed.
    await button(page, 'Back').last().click();
    await expect(button(page, 'Edit profile')).toBeVisible();
    await pastDoubleTap(page);
    await button(page, 'Back').last().click();
    await tab('Discover').click();
    await expect(page.getByText('Lin Xi').last()).toBeVisible();
    // A count of 0 also covers elements that are hidden, so the old name may not linger on a
    // covered screen either.
    await expect(page.getByText('林溪')).toHaveCount(0);
  },
);
