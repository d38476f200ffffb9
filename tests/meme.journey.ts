import type { Page } from '@playwright/test';
import sharp from 'sharp';

import type { Device } from './support/device';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

/** The drawing, on which every text is a button. */
const canvas = (page: Page) => page.frameLocator('iframe');
const text = (page: Page, line: 'Upper' | 'Lower', words: string) =>
  canvas(page).getByRole('button', { name: `${line} line: ${words}`, exact: true });

/** A busy machine may need longer for a canvas than the app waits. */
const openAgainWhenLate = (page: Page) =>
  page.addLocatorHandler(button(page, 'Try again'), (again) => again.click());

async function savedPicture(device: Device) {
  const [saved] = (await device.calls('photos.save')) as string[];
  return sharp(await device.file(`file:///photos/Pictures/${saved}`));
}

journey(
  'from the hub, a meme with new words goes into the photos and onto a T-shirt',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.write', 'all');
    await openAgainWhenLate(page);
    await page.goto('/');
    await page.getByTestId('home-tool-card-text-meme').click();
    await page.getByTestId('meme-case-card-battery').first().click();
    await expect(text(page, 'Upper', 'Battery 1%')).toBeVisible();

    await button(page, 'Help me meme').click();
    await page.getByRole('textbox', { name: 'What bugs you' }).fill('Meetings');
    await button(page, 'Generate').click();
    const ideas = page.getByTestId('meme-candidate');
    await expect(ideas).toHaveCount(5);
    await expect(ideas.first()).toContainText(/meetings/i);
    const first = await ideas.first().textContent();
    await button(page, 'Shuffle').click();
    await expect(ideas.first()).not.toHaveText(first ?? '');
    const wishes = await backend.calls('POST /meme/series/work/generate');
    expect(wishes.map(({ body }) => (body as { exclude?: string[] }).exclude?.length)).toEqual([
      undefined,
      5,
    ]);

    await canvas(page)
      .getByRole('button', { name: /^Lower line/ })
      .click();
    const field = page.getByRole('textbox', { name: 'Lower line' });
    await expect(field).toBeFocused();
    await field.fill('x'.repeat(51));
    await expect(button(page, 'Confirm')).toBeDisabled();
    await field.fill('"Me" & <you> \\ 😭');
    await button(page, 'Confirm').click();
    await expect(text(page, 'Lower', '"Me" & <you> \\ 😭')).toBeVisible();

    await button(page, 'Coffee first').click();
    await expect(text(page, 'Lower', '"Me" & <you> \\ 😭')).toBeVisible();
    await button(page, 'Done').click();
    await button(page, 'Save image').click();
    await expect(page.getByText('Saved to your photos')).toBeVisible();
    const picture = await savedPicture(device);
    expect(await picture.metadata()).toMatchObject({ width: 2400, height: 2400, format: 'png' });
    // A sticker is see-through around its edge.
    const corner = await picture.extract({ left: 0, top: 0, width: 9, height: 9 }).raw().toBuffer();
    expect(Math.max(...corner)).toBe(0);

    await button(page, 'Print it').click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await page.goBack();
    await expect(button(page, 'Print it')).toBeVisible();
    await button(page, 'Back').click();
    await expect(text(page, 'Lower', '"Me" & <you> \\ 😭')).toBeVisible();
  },
);

journey('a template opens in the web view of an old phone', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await openAgainWhenLate(page);
  await page.addInitScript(() => {
    if (window === window.top) return;
    const late: [object, string][] = [
      [Array.prototype, 'at'],
      [Intl, 'Segmenter'],
      [Object, 'fromEntries'],
      [Promise, 'allSettled'],
    ];
    for (const [owner, name] of late) Reflect.deleteProperty(owner, name);
  });
  await page.goto('/');
  await page.getByTestId('home-tool-card-text-meme').click();
  await page.getByTestId('meme-case-card-battery').first().click();
  await expect(text(page, 'Upper', 'Battery 1%')).toBeVisible();
});

journey(
  'without an idea from the server, the wish stays and can be sent again',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await openAgainWhenLate(page);
    const generate = 'POST /meme/series/work/generate';
    await backend.failNext(generate, { status: 502, code: 'LLM_FAILED' });
    await page.goto('/meme/maker?seriesKey=work');
    // Below a sheet, a late canvas could not be opened again.
    await expect(canvas(page).getByRole('button', { name: /^Upper line/ })).toBeVisible();
    await button(page, 'Help me meme').click();
    await page.getByRole('radio', { name: 'Tired' }).click();
    await button(page, 'Generate').click();
    await expect(page.getByText('No joke came to mind. Please try again.')).toBeVisible();
    await expect(page.getByRole('radio', { name: 'Tired' })).toBeChecked();

    // The answer comes after the user has gone to another template.
    const release = await backend.holdNext(generate);
    await button(page, 'Generate').click();
    await expect(button(page, 'Thinking')).toBeDisabled();
    await page.keyboard.press('Escape');
    await button(page, 'Two faces').click();
    await release();
    await expect(page.getByTestId('meme-candidate')).toHaveCount(5);
    const idea = await page.getByTestId('meme-candidate').first().textContent();
    const upper = idea?.split(' / ')[0] ?? '';
    await expect(text(page, 'Upper', upper)).toBeVisible();
    expect(await backend.calls(generate)).toHaveLength(2);
  },
);

journey(
  'ideas and the half-filled form are there after signing in again',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    backend.expectRefusal('POST /meme/*');
    await signedInAs('linxi');
    await page.goto('/meme/maker?seriesKey=work');
    await button(page, 'Help me meme').click();
    await button(page, 'Generate').click();
    const ideas = page.getByTestId('meme-candidate');
    await expect(ideas).toHaveCount(5);
    const texts = await ideas.allTextContents();

    await button(page, 'Help me meme').click();
    const wish = page.getByRole('textbox', { name: 'What bugs you' });
    await wish.fill('Meetings');
    const tired = page.getByRole('radio', { name: 'Tired', exact: true });
    await tired.click();
    await context.clearCookies();
    await button(page, 'Generate').click();
    await signIn(page, backend);
    await expect(wish).toHaveValue('Meetings');
    await expect(tired).toBeChecked();
    expect(await ideas.allTextContents()).toEqual(texts);
    await button(page, 'Generate').click();
    await expect(ideas.first()).toContainText(/meetings/i);
  },
);

journey(
  'templates changed in a hurry end with the words of the user',
  async ({ page, backend }) => {
    await openAgainWhenLate(page);
    await page.goto('/meme/maker?seriesKey=work&caseId=battery');
    const release = await backend.holdNext('GET /canvas/two-faces');
    await button(page, 'Two faces').click();
    await button(page, 'Coffee first').click();
    await button(page, 'Desk cat').click();
    await release();
    await expect(text(page, 'Upper', 'Battery 1%')).toBeVisible();
    await expect(button(page, 'Done')).toBeEnabled();
  },
);

journey('a canvas that does not open can be tried again', async ({ page, backend }) => {
  await backend.failNext('GET /canvas/desk-cat', 500);
  await page.goto('/meme/maker?seriesKey=work&caseId=battery');
  await expect(page.getByText("Couldn't load the canvas")).toBeVisible({ timeout: 15_000 });
  await button(page, 'Try again').click();
  await expect(text(page, 'Upper', 'Battery 1%')).toBeVisible();
});

journey('the hub and its pages say what is missing', async ({ page, backend }) => {
  await backend.failNext('GET /meme/home', { status: 500, times: 3 });
  await page.goto('/meme');
  await button(page, 'Try again').click({ timeout: 15_000 });
  await page.getByTestId('meme-collection-section-monday-header').click();
  await expect(page.getByText('Survive Monday, and Friday is a day closer')).toBeVisible();
  // Its words are too long for the first two templates.
  await button(page, 'A long story').click();
  await expect(text(page, 'Lower', 'Everything is on schedule')).toBeVisible();

  await page.goto('/meme/collection/soon');
  await expect(page.getByText('New content coming soon')).toBeVisible();
  await page.goto('/meme/series/seasons');
  await expect(page.getByText('The first templates are being drawn')).toBeVisible();
  backend.expectRefusal('GET /meme/series/:key');
  await page.goto('/meme/series/..%2Fhome');
  await expect(page.getByText("Couldn't load this series")).toBeVisible({ timeout: 15_000 });
});
