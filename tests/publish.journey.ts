import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { bottomTab, button } from './support/find';
import { expect, journey } from './support/journey';
import { photo } from './support/photo';

const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name });
const title = (page: Page) => field(page, 'Title');
const description = (page: Page) => field(page, /^Work description/);
const publish = (page: Page) => button(page, 'Publish this work');

const PUBLISH = 'POST /gallery/works/publish';
const WORK = { id: 'own', author: 'linxi', title: 'Moon cat', tags: ['cat', 'new york'] };
const DRAFT = { ...WORK, status: 'DRAFT', sourceTaskId: 'task-own' } as const;
const REFUSED = { id: 'refused', title: 'Cat reject', sourceTaskId: 'task-refused' };

journey(
  'a generated picture is published, and stands in Discover and in its community',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT] } });
    await page.goto('/gallery/work/own');
    await button(page, 'Publish').click();
    await expect(description(page)).toHaveValue('#cat #new york');
    await title(page).fill('  Moon over the roofs ');
    await device.set('keyboard.height', 320);
    // The text holds the tags: "new york" reads as "new" from the first change on.
    await description(page).fill('Drawn at night #moon');
    await expect(button(page, 'Add tag cat')).toBeInViewport({ ratio: 1 });
    await button(page, 'Add tag cat').click();
    await device.set('keyboard.height', 0);
    await expect(description(page)).toHaveValue('Drawn at night #moon #cat ');
    await button(page, 'Choose a community').click();
    await page.getByRole('searchbox', { name: 'Search communities' }).fill('pets');
    await page.getByRole('radio').first().click();
    await publish(page).dblclick();

    await expect(page).toHaveURL(/\/gallery\/post\/post-\d+\?workId=own$/);
    await expect(page.getByRole('heading', { name: 'Moon over the roofs' })).toBeVisible();
    const calls = await backend.calls(PUBLISH);
    expect(calls).toHaveLength(1);
    expect(calls[0]?.body).toMatchObject({
      title: 'Moon over the roofs',
      tags: ['moon', 'cat'],
      postText: 'Drawn at night #moon #cat',
      communityId: 'pets',
    });

    await page.goto('/discover');
    const inFeed = page.getByText('Moon over the roofs').filter({ visible: true });
    await expect(inFeed.first()).toBeVisible();
    await page.getByRole('tab', { name: 'Community' }).click();
    await page.getByRole('button', { name: 'Show only Pet studio' }).click();
    await expect(inFeed.first()).toBeVisible();
  },
);

for (const [word, toast, url] of [
  ['review', /^Submitted for review/, '/gallery/work/own?owner=me'],
  ['alone', 'Work published', '/gallery/work/own?owner=me'],
  ['reject', /^This work didn't pass review/, '/gallery/work/own/publish'],
] as const) {
  journey(`a publication that ends in "${word}"`, async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT] } });
    await page.goto('/gallery/work/own/publish');
    await title(page).fill(`Cat ${word}`);
    await publish(page).click();
    await expect(page.getByText(toast).first()).toBeVisible();
    await expect(page).toHaveURL(url);
    if (word === 'reject') {
      await expect(title(page)).toHaveValue('Cat reject');
      await expect(title(page)).not.toBeEditable();
    }
  });
}

journey(
  'what was typed survives a refusal and the end of the session',
  async ({ page, context, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT] } });
    await page.goto('/gallery/work/own/publish');
    await title(page).fill('违禁');
    await description(page).fill('A long story');
    backend.expectRefusal(PUBLISH);
    await publish(page).click();
    await expect(page.getByText(/^This work didn't pass review/)).toBeVisible();

    await title(page).fill('Moon cat II');
    await context.clearCookies();
    await publish(page).click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await button(page, 'Sign in with phone').click();
    await button(page, 'Agree and Sign In').click();
    await expect(title(page)).toHaveValue('Moon cat II');
    await expect(description(page)).toHaveValue('A long story');
  },
);

journey(
  'what has become of a publication shows also without its answer',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT, { ...DRAFT, ...REFUSED }] } });
    await page.goto('/gallery/work/refused/publish');
    await expect(title(page)).toHaveValue('Cat reject');
    await backend.loseNextAnswer(PUBLISH);
    await publish(page).click();
    await expect(page.getByText(/^This work didn't pass review/)).toBeVisible();
    await expect(title(page)).not.toBeEditable();

    await page.goto('/gallery/work/own/publish');
    await backend.failNext(PUBLISH, 500);
    await publish(page).click();
    await expect(page.getByText("Couldn't publish this work")).toBeVisible();
    await backend.loseNextAnswer(PUBLISH);
    await publish(page).click();
    await expect(page.getByText('Work published')).toBeVisible();
    await expect(page).toHaveURL('/gallery/work/own?owner=me');
  },
);

journey(
  'whoever leaves a publication stays where they went',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT] } });
    await page.goto('/gallery/work/own');
    await button(page, 'Publish').click();
    await expect(title(page)).toHaveValue('Moon cat');
    const answer = await backend.holdNext(PUBLISH);
    await publish(page).click();
    await page.goBack();
    await expect(page).toHaveURL('/gallery/work/own');
    await answer();
    await expect(page.getByText('Work published')).toBeVisible();
    await expect(page).toHaveURL('/gallery/work/own');
    await expect(button(page, 'Publish')).toBeHidden();
  },
);

journey(
  'a work can be published again once its post was deleted',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ galleryWorks: { works: [DRAFT] } });
    await page.goto('/gallery/work/own');
    await button(page, 'Publish').click();
    await publish(page).click();
    await expect(page).toHaveURL(/\/gallery\/post\//);
    await button(page, 'More actions').click();
    await button(page, 'Delete').click();
    await button(page, 'Delete').click();
    await expect(page).not.toHaveURL(/gallery/);
    await page.goto('/gallery/work/own');
    await expect(button(page, 'Publish')).toBeVisible();
  },
);

for (const [name, url] of [
  ['Moon cat', /\/gallery\/post\/.*workId=own$/],
  ['Moon cat alone', '/gallery/work/own?owner=me'],
] as const) {
  journey(
    `"back" from "${name}", once published, leads to where the work was opened`,
    async ({ page, backend, signedInAs }) => {
      await signedInAs('linxi');
      await backend.seed({ galleryWorks: { works: [DRAFT] } });
      await page.goto('/profile');
      await page.getByRole('tab', { name: 'Works', exact: true }).click();
      await page.getByText('Moon cat').click();
      await button(page, 'Publish').click();
      await title(page).fill(name);
      await publish(page).click();
      await expect(page).toHaveURL(url);
      await button(page, 'Back').click();
      await expect(page).toHaveURL('/profile');
    },
  );
}

journey('a work shows what its viewer can do with it', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await backend.seed({
    galleryWorks: {
      works: [
        { ...WORK, id: 'refused', status: 'REJECTED', rejectReason: 'Too dark' },
        { ...WORK, id: 'held', status: 'REJECTED', draftPostId: 'draft' },
        { ...WORK, id: 'theirs', author: 'akin', status: 'PUBLISHED', templateId: 'style-mascot' },
      ],
    },
  });
  await page.goto('/gallery/work/refused');
  await expect(page.getByText('Not approved: Too dark')).toBeVisible();
  await expect(button(page, 'Publish')).toBeVisible();
  await page.goto('/gallery/work/held');
  await expect(page.getByText('Not approved', { exact: true })).toBeVisible();
  await expect(button(page, 'Publish')).toBeHidden();

  await page.goto('/gallery/work/theirs');
  await expect(button(page, 'Customize')).toBeVisible();
  await button(page, 'Remix').click();
  await expect(page).toHaveURL(/\/gallery\/template\/style-mascot\?sourceWorkId=theirs/);
  await page.goBack();
  expect(await backend.calls('POST /gallery/works/theirs/view')).toHaveLength(1);

  await page.goto('/discover');
  await page.goto('/gallery/work/refused');
  await button(page, 'More actions').click();
  await button(page, 'Delete').click();
  await button(page, 'Delete').click();
  await expect(page.getByText('Work deleted')).toBeVisible();
  await expect(page).not.toHaveURL(/gallery/);
});

const newPost = (page: Page) => page.getByTestId('post-publish-action');
const postText = (page: Page) => field(page, /^An idea/);

async function addFiles(page: Page, files: Awaited<ReturnType<typeof photo>>[]) {
  const choosing = page.waitForEvent('filechooser');
  await button(page, 'Add photo').click();
  await (await choosing).setFiles(files);
}
const addPhotos = async (page: Page, ...names: string[]) =>
  addFiles(page, await Promise.all(names.map(photo)));

journey(
  'a post with photos is published once, and tells nobody where they were taken',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/post/new?communityId=news');
    await expect(postText(page)).toBeFocused();
    await expect(newPost(page)).toBeDisabled();
    await postText(page).fill('  Two from the roof #roof  ');
    await addPhotos(page, 'a.jpg', 'b.webp');
    await expect(page.getByText('2 / 9')).toBeVisible();
    // The news take no posts, so the first community does.
    await expect(page.getByRole('radio').first()).toBeChecked();

    await backend.loseTrackOfNext('POST /gallery/posts', 'GET /gallery/users/:username/posts');
    await newPost(page).dblclick();
    await expect(page.getByText("Couldn't publish this. Please try again.")).toBeVisible();
    await newPost(page).click();
    await expect(page).toHaveURL(/\/gallery\/post\/post-\d+$/);
    await expect(page.getByTestId('immersive-gallery-indicator-1')).toBeAttached();

    const [body, ...more] = (await backend.calls('POST /gallery/posts')).map((call) => call.body);
    expect(more).toEqual([]);
    expect(body).toMatchObject({ content: 'Two from the roof #roof', status: 'PUBLISHED' });
    const { images } = body as { images: { url: string; width: number }[] };
    expect(images.map(({ width }) => width)).toEqual([60, 60]);
    const stored = images.map(async ({ url }) => sharp(await (await fetch(url)).arrayBuffer()));
    for (const picture of await Promise.all(stored))
      expect((await picture.metadata()).exif).toBeUndefined();
    const sticker = await (await stored[1])?.stats();
    expect(sticker?.isOpaque).toBe(false);
  },
);

journey(
  'a post goes out with all its photos, whatever its writer does meanwhile',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/discover');
    await page.getByRole('tab', { name: 'Community' }).click();
    await button(page, 'New post').click();
    await postText(page).fill('Two from the roof');
    await addPhotos(page, 'a.jpg', 'b.jpg');
    const goOn = await backend.holdNext('POST /user-assets');
    await newPost(page).click();
    await expect(page.getByText('Uploading images 0/2')).toBeVisible();
    await page.goBack();
    await expect(newPost(page)).toHaveCount(0);
    await bottomTab(page, 'Me').click();
    await button(page, 'Settings').click();
    await button(page, 'Clear cache').click();
    await expect(page.getByText('Cache cleared')).toBeVisible();
    await goOn();
    await expect(page.getByText('Post published')).toBeVisible();
  },
);

journey('a photo that is too large ends the publication', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/gallery/post/new');
  await postText(page).fill('Three');
  await addPhotos(page, 'a.jpg', 'b.jpg', 'c.jpg');
  await backend.holdNext('POST /user-assets').then((go) => go());
  await backend.failNext('POST /user-assets', { status: 413, code: 'FILE_TOO_LARGE' });
  await newPost(page).click();
  await expect(page.getByText(/^An image is too large/)).toBeVisible();
  await expect(page.getByText('3 / 9')).toBeVisible();
  await expect(postText(page)).toHaveValue('Three');
  expect(await backend.calls('POST /user-assets')).toHaveLength(2);
  expect(await backend.calls('POST /gallery/posts')).toHaveLength(0);

  await backend.failNext('POST /gallery/posts', { status: 403, code: 'SOCIAL_DISABLED' });
  await newPost(page).click();
  await button(page, 'Back to community').click();
  await expect(page).toHaveURL('/');
});

journey('a file that is no picture is named as the fault', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/gallery/post/new');
  await postText(page).fill('Broken');
  await addFiles(page, [{ ...(await photo('broken.jpg')), buffer: Buffer.from('No picture') }]);
  await newPost(page).click();
  await expect(page.getByText("Couldn't read this image. Try another one.")).toBeVisible();
});

journey('a guest writes in the community that they came from', async ({ page }) => {
  await page.goto('/gallery/post/new?communityId=pets');
  await button(page, 'Sign in with phone').click();
  await button(page, 'Agree and Sign In').click();
  await expect(page).toHaveURL('/gallery/post/new?communityId=pets');
  await expect(postText(page)).toBeVisible();
});
