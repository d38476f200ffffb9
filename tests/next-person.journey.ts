/*
 * Checks that what one person leaves on a device stays hidden from whoever signs in next. Each
 * journey starts as linxi, puts something together and then drops the cookies, which the open page
 * does not notice by itself. In the first three, the next request is refused and leads to the
 * login, where a newcomer signs in and must find the same screen empty. The last one reloads as a
 * guest instead. Two journeys also return to linxi, whose things must still be there.
 */
import type { Page } from '@playwright/test';

import { beginArtwork, openWorkbench, placePhoto } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { photo } from './support/photo';

const drafts = (page: Page) => page.getByTestId('draft-cell');

/** Signs somebody new in, where the lost session of linxi was noticed. */
async function signInAsNewcomer(page: Page): Promise<void> {
  await expect(page).toHaveURL(/reason=expired/);
  await button(page, 'Sign in with phone').click();
  await button(page, 'Agree and Sign In').click();
  await expect(page).not.toHaveURL(/login/);
}

journey.beforeEach(async ({ signedInAs, device }) => {
  await signedInAs('linxi');
  await device.set('photos.read', 'all');
  await device.set('phone-auth.phone', '13900000000');
});

journey(
  'a design waits for its maker, and the next person sees nothing of it',
  async ({ page, context, backend, device, signedInAs }) => {
    // Announces the refusal that the click on Subject will cause, as the cookies are gone by then.
    backend.expectRefusal('POST /image/segmentations');
    await openWorkbench(page);
    await placePhoto(page);
    await page.getByRole('tab', { name: 'Images' }).click();
    await page.getByTestId('product-artwork-asset-strip').getByRole('button').nth(2).click();
    await page.getByRole('tab', { name: 'Cutout' }).click();
    await context.clearCookies();
    await button(page, 'Subject').click();
    await signInAsNewcomer(page);

    await expect(page).toHaveURL('/quick-design');
    await expect(button(page, 'Upload artwork')).toBeVisible();
    await expect(page.getByTestId('product-pattern-delete')).toBeHidden();
    await button(page, 'Close product workbench').click();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await page.getByRole('tab', { name: 'Drafts' }).click();
    await expect(page.getByText('No drafts yet')).toBeVisible();

    // The goto below loads the page anew and loses what is held in memory, so the draft has to be
    // in the files of the device first.
    await device.filesWritten();
    await signedInAs('linxi');
    await page.goto('/profile?section=drafts');
    // A click needs exactly one match, so this also fails if the draft was stored twice or not at
    // all.
    await drafts(page).click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);

journey(
  'what somebody has written or put together is not there for the next person',
  async ({ page, context, backend }) => {
    backend.expectRefusal('POST /gallery/*');
    await page.goto('/');
    await beginArtwork(page);
    const library = page.getByTestId('creation-asset-library-sheet');
    await library.getByRole('button', { name: 'Select material Little forest lamps' }).click();
    const layers = page.getByTestId(/^artwork-layer-image-artwork/);
    await expect(layers).toHaveCount(1);
    await page.getByRole('tab', { name: 'Styles' }).click();
    await page.getByRole('button', { name: 'Gentle monsters' }).click();
    await context.clearCookies();
    await page.getByTestId('artwork-style-confirm').getByRole('button').click();
    await signInAsNewcomer(page);
    await expect(page).toHaveURL('/artwork-editor');
    // The canvas has to be there before the layers are counted. On a page that is still loading, a
    // count of zero would pass without proving anything.
    await expect(page.getByTestId('artwork-canvas-capture')).toBeVisible();
    await expect(layers).toHaveCount(0);
  },
);

journey(
  'a post that somebody was writing is not published by the next person',
  async ({ page, context, backend }) => {
    backend.expectRefusal('POST /*');
    await page.goto('/gallery/post/new?communityId=pets');
    const text = page.getByRole('textbox', { name: /^An idea/ });
    await text.fill('My secret diary');
    // Starts to wait before the click, because the event would be missed if it came before anybody
    // listened.
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Add photo').click();
    await (await choosing).setFiles([await photo('a.jpg')]);
    await expect(page.getByText('1 / 9')).toBeVisible();
    await context.clearCookies();
    await page.getByTestId('post-publish-action').click();
    await signInAsNewcomer(page);
    // The same field is looked up again after the login. It has to be there and empty, and the
    // photo count has to fall from 1 to 0.
    await expect(text).toHaveValue('');
    await expect(page.getByText('0 / 9')).toBeVisible();
  },
);

journey(
  'blocks and measurements wait for whom they belong to',
  async ({ page, context, backend, signedInAs }) => {
    await backend.seed({ moderationBlocks: { linxi: ['qiudaoyu'] } });
    const block = page.getByText('You have blocked this creator');
    const measurements = button(page, /165cm 55kg/);
    await page.goto('/product/koi-tee');
    await expect(block).toBeVisible();
    await button(page, 'Enter body measurements').click();
    // Confirmed without any change, so 165cm and 55kg are the values that the sheet starts with.
    await button(page, 'Confirm').click();
    await expect(measurements).toBeVisible();

    // The app still trusts the session that it had.
    backend.expectRefusal('GET /*');
    await context.clearCookies();
    await page.reload();
    await expect(button(page, 'Enter body measurements')).toBeVisible();
    await expect(block).toBeHidden();

    await signedInAs('linxi');
    await page.reload();
    await expect(block).toBeVisible();
    // Nothing was entered again, so the measurements must have been kept for linxi while the guest
    // saw the empty button.
    await expect(measurements).toBeVisible();
  },
);
