import type { Page } from '@playwright/test';

import type { Template } from '../backend/gallery/templates';
import { watchCalls } from './support/calls';
import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';
import { pastDoubleTap } from './support/touch';

const CREATE = 'POST /gallery/tasks';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const generate = (page: Page) =>
  page.getByTestId('template-editor-sticky-action-dock').getByRole('button');
const words = (page: Page) => page.getByRole('textbox', { name: /^Your own words for/ });

/** Chooses a picture of the stand-in's in the photo picker that the click opens. */
async function choosePicture(page: Page, backend: Backend, click: () => Promise<void>) {
  const picture = await page.request.get(`${backend.origin}/pictures/art/koi/1/300x300.jpg`);
  const chooser = page.waitForEvent('filechooser');
  await click();
  const buffer = await picture.body();
  await (await chooser).setFiles({ name: 'koi.jpg', mimeType: 'image/jpeg', buffer });
}

async function signIn(page: Page) {
  await button(page, 'Sign in with phone').click();
  await page.getByRole('button', { name: 'Agree and Sign In', exact: true }).click();
}

const poem: Partial<Template> = {
  id: 'poem',
  title: 'Poem',
  inputs: [
    { id: 'about', type: 'prompt', label: 'About', required: true },
    { id: 'end', type: 'prompt', label: 'End', required: false, suggestions: ['sadly', 'well'] },
  ],
  promptTemplate: 'A poem about {{ about }} that ends {{ end | "well" }}',
};

journey(
  'a guest fills in a template, signs in on the way and pays once',
  async ({ page, backend }) => {
    await backend.seed({ galleryTemplates: [poem] });
    await page.goto('/gallery/template/poem');
    await expect(generate(page)).toBeDisabled();
    await expect(page.getByText('About is required')).toBeVisible();

    await button(page, /^About：/).click();
    await words(page).fill('two snails');
    await words(page).press('Enter');
    await expect(words(page)).toBeHidden();
    await button(page, /^End：well/).click();
    await button(page, 'sadly').click();
    await button(page, '9:16').click();

    await generate(page).click();
    await signIn(page);
    await expect(button(page, /^End：sadly/)).toBeVisible();
    await expect(generate(page)).toHaveAccessibleName(/^Generate, uses left/);

    await backend.loseTrackOfNext(CREATE, 'GET /gallery/tasks');
    await generate(page).dblclick();
    await expect(page.getByText("Couldn't start generating")).toBeVisible();
    await generate(page).click();
    await expect(page).toHaveURL('/profile');
    expect(await backend.calls(CREATE)).toHaveLength(1);
  },
);

const UPLOAD = 'POST /gallery/uploads';

journey(
  'a picture that arrives late leaves alone what is being written',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/template/prompt-midcentury');
    const choose = () =>
      choosePicture(page, backend, async () => {
        await button(page, /^Photo：/).click();
        await button(page, 'Upload Photo picture').click();
        await button(page, 'Choose from Library').click();
      });
    await backend.failNext(UPLOAD, 422);
    await choose();
    await expect(page.getByText("This didn't pass review")).toBeVisible();
    await expect(page.getByText('Photo is required')).toBeVisible();

    const answer = await backend.holdNext(UPLOAD);
    await choose();
    await expect(page.getByTestId('prompt-input-upload-spinner-photo')).toBeVisible();
    await button(page, 'Write the full prompt yourself').click();
    const prompt = page.getByRole('textbox', { name: 'Full prompt' });
    await prompt.fill('A carp in the rain');
    await expect(generate(page)).toBeDisabled();
    await answer();
    await expect(generate(page)).toBeEnabled();
    await expect(prompt).toHaveValue('A carp in the rain');

    await button(page, 'Back to quick edit').click();
    await expect(button(page, /^Photo：Image chosen/)).toBeVisible();
    await button(page, 'Write the full prompt yourself').click();
    await expect(prompt).toHaveValue('A carp in the rain');
  },
);

journey('credits that are gone since cost no entries', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/gallery/template/prompt-poster');
  await button(page, /^Message：/).click();
  await button(page, 'Eat well').click();
  await expect(generate(page)).toBeEnabled();
  await backend.seed({ galleryTasks: { credits: { linxi: 0 } } });
  backend.expectRefusal(CREATE);
  await generate(page).click();
  await expect(page.getByText('Not enough uses left to generate')).toBeVisible();
  await expect(generate(page)).toHaveAccessibleName('Not enough uses left for this');
  await expect(generate(page)).toBeDisabled();
  await expect(button(page, /^Message：Eat well/)).toBeVisible();
});

journey('a template that is withdrawn leads back', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  backend.expectRefusal(CREATE);
  await page.goto('/gallery/template/prompt-aura');
  await generate(page).click();
  await expect(page.getByText("This template can't be used right now")).toBeVisible();
  await expect(page).toHaveURL('/');
});

journey('a long description can be read to its end', async ({ page, backend }) => {
  const description = 'Snails in the rain, and what they think about it. '.repeat(40);
  await backend.seed({ galleryTemplates: [{ ...poem, description }] });
  await page.goto('/gallery/template/poem');
  await button(page, 'See the cover of Poem').click();
  const caption = page.getByTestId('template-reference-preview-caption');
  await caption.hover();
  const end = async () => {
    const { y, height } = (await caption.boundingBox())!;
    return y + height;
  };
  const closeAt = (await button(page, 'Close the cover').boundingBox())!.y;
  expect(await end()).toBeGreaterThan(closeAt);
  await page.mouse.wheel(0, 5000);
  await expect.poll(end).toBeLessThan(closeAt);
});

journey('a prompt that is too long is not sent', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  const longest = 'fish '.repeat(800).trimEnd() + '!';
  for (const prompt of [longest, `${longest}!`]) {
    await page.goto(`/gallery/template/prompt-poster/free-edit?initialPrompt=${prompt}`);
    await expect(page.getByText(`${prompt.length}/4000`)).toBeVisible();
    await expect(generate(page)).toBeEnabled({ enabled: prompt === longest });
  }
});

journey('only an input that takes words asks for them', async ({ page }) => {
  const panel = page.getByTestId('template-candidate-panel');
  await page.goto('/gallery/template/prompt-mascot');
  await button(page, /^Position：/).click();
  await expect(panel.getByText('Choose a suggestion', { exact: true })).toBeVisible();
  await button(page, 'Cook').click();
  await button(page, /^Name：/).click();
  await expect(panel.getByText('Choose a suggestion or type below')).toBeVisible();
});

journey('the keyboard covers neither the field nor the settings', async ({ page, device }) => {
  const unfolded = page.viewportSize()!;
  await page.setViewportSize({ width: 360, height: unfolded.height + 100 });
  await page.goto('/gallery/template/prompt-poster');
  await expect(button(page, /^Message：/)).toBeVisible();
  await page.setViewportSize(unfolded);
  await device.set('keyboard.height', 300);
  await button(page, /^Message：/).click();
  const panel = page.getByTestId('template-candidate-panel');
  await expect
    .poll(async () => {
      const { y = 0, height = 0 } = (await panel.boundingBox()) ?? {};
      return y + height;
    })
    .toBe(unfolded.height - 300);
  await button(page, 'Eat well').click();

  await button(page, 'Write the full prompt yourself').click();
  const panelOfShapes = page.getByTestId('template-editor-aspect-panel');
  await expect(panelOfShapes).toBeHidden();
  await button(page, 'Aspect ratio: 3:4').click();
  await button(page, '16:9').click();
  await button(page, 'Open all settings').click();
  await device.set('keyboard.height', 0);
  await expect(panelOfShapes).toBeInViewport();
  await expect(button(page, '16:9')).toHaveAttribute('aria-selected', 'true');
});
journey(
  'an editor that opens above another one leaves it as it was',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({
      galleryTemplates: [poem],
      galleryWorks: {
        works: [
          {
            id: 'card',
            author: 'shuyao',
            title: 'Card',
            status: 'PUBLISHED',
            templateId: 'prompt-arcana',
          },
        ],
      },
    });
    await device.set('push.keys', { appKey: 'key', appSecret: 'secret' });
    await device.set('notifications.permission', 'granted');
    await page.goto('/gallery/template/poem');
    await button(page, /^About：/).click();
    await words(page).fill('two snails');
    await words(page).press('Enter');

    await device.emit('push.onNotificationOpened', { extra: '{"url":"/gallery/work/card"}' });
    await button(page, 'Remix').click();
    await expect(button(page, /^Card：The moon/)).toBeVisible();
    await button(page, '16:9').last().click();
    await button(page, 'Back').last().click();
    await expect(page).toHaveURL('/gallery/work/card');
    await pastDoubleTap(page);
    await button(page, 'Back').last().click();

    await expect(button(page, /^About：two snails/)).toBeVisible();
    await generate(page).click();
    await expect(page).toHaveURL('/profile');
    const [call] = await backend.calls(CREATE);
    expect(call).toMatchObject({
      body: { templateId: 'poem', values: { about: 'two snails' }, aspectRatio: '1:1' },
    });
  },
);

journey(
  'whoever signs in after the session ended gets only what is their own',
  async ({ page, context, backend, device, signedInAs }) => {
    backend.expectRefusal(CREATE);
    const calm = watchCalls(page);
    await signedInAs('linxi');
    await page.goto('/gallery/template/prompt-poster');
    await button(page, /^Message：/).click();
    await button(page, 'Eat well').click();
    for (const [phone, says] of [
      ['13800138000', 'Eat well'],
      ['13900000000', 'Message'],
    ] as const) {
      await device.set('phone-auth.phone', phone);
      // A read that is refused would tell the app before the press does.
      await calm();
      await context.clearCookies();
      await generate(page).click();
      await expect(page).toHaveURL(/reason=expired/);
      await signIn(page);
      await expect(button(page, `Message：${says}`)).toBeVisible();
      await expect(generate(page)).toHaveAccessibleName(/uses? left/);
    }
  },
);
