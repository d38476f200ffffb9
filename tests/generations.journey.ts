import type { Page } from '@playwright/test';

import type { GalleryTask } from '@/features/gallery/tasks/schema';

import { expect, journey } from './support/journey';

journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

/** The notices that the phone shows, by their titles. */
const notices = (page: Page) =>
  page.evaluate(() => {
    const { settings } = JSON.parse(sessionStorage.getItem('parvelo.device') ?? '{}');
    const shown: { title: string }[] = settings?.['notifications.shown'] ?? [];
    return shown.map(({ title }) => title);
  });

async function generatePoster(page: Page) {
  await page.goto('/gallery/template/prompt-poster');
  await page.getByRole('button', { name: /^Message：/ }).click();
  await page.getByRole('button', { name: 'Eat well' }).click();
  await page.getByRole('button', { name: /^Generate, uses left/ }).click();
  await expect(page).toHaveURL(/\/profile/);
}

journey(
  'a work is found though the app was closed meanwhile',
  async ({ page, device, backend }) => {
    await device.set('notifications.permission', 'granted');
    await backend.seed({ galleryTasks: { next: [{ duration: 60_000 }] } });
    await generatePoster(page);
    const banner = page.getByTestId('generation-notification-banner');
    await expect(banner.getByRole('progressbar')).toHaveAccessibleName(/^Generating “/);
    await expect.poll(() => notices(page)).toEqual(['Generating your work']);
    // It stays, so it can be tapped again.
    for (const pause of [0, 3000]) {
      await page.getByRole('tab', { name: 'Home' }).click();
      await page.waitForTimeout(pause);
      await device.emit('notifications.tap', 'gallery-generation:summary');
      await expect(page).toHaveURL(/\/profile/);
    }

    // Anything else in place of the app.
    await page.goto('/pictures/art/koi/1/30x30.jpg');
    await backend.moveClock(62_000);
    await page.goto('/discover');
    await expect(banner.getByRole('button', { name: /is ready. Open it/ })).toBeVisible();
    await expect.poll(() => notices(page)).toEqual(['Generation completed']);
    await page.reload();
    await device.emit('notifications.tap', 'gallery-generation:summary');
    await expect(page).toHaveURL(/\/gallery\/work\/work-.+owner=me/);
    await expect(banner).toBeHidden();
  },
);

journey('a tap on a notice also starts the app', async ({ page }) => {
  // Anything else in place of the app.
  await page.goto('/pictures/art/koi/1/30x30.jpg');
  await page.evaluate(() => {
    const data = { kind: 'gallery-generation', url: '/(tabs)/profile' };
    const state = {
      settings: { 'notifications.shown': [{ identifier: 'made', data }] },
      waiting: [{ name: 'notifications.tap', payload: 'made' }],
    };
    sessionStorage.setItem('parvelo.device', JSON.stringify(state));
  });
  await page.goto('/');
  await expect(page).toHaveURL(/\/profile/);
});

journey(
  'a work that opens by itself leaves no notice behind',
  async ({ page, device, backend }) => {
    const route = 'GET /gallery/tasks';
    await device.set('notifications.permission', 'granted');
    await backend.seed({ galleryTasks: { next: [{ duration: 60_000 }] } });
    await generatePoster(page);
    await expect.poll(() => notices(page)).toEqual(['Generating your work']);
    const { data } = await (await page.request.get('/api/gallery/tasks')).json();
    const { length: before } = await backend.calls(route);
    await page.goto(`/gallery/task/${data.items[0].id}`);
    await expect.poll(async () => (await backend.calls(route)).length).toBeGreaterThan(before);

    // The screen of the task hears of its end first.
    await backend.failNext(route, { status: 503, times: 50 });
    await backend.moveClock(62_000);
    await expect(page).toHaveURL(/\/gallery\/work\/work-.+owner=me/);
    await expect.poll(() => notices(page)).toEqual([]);
  },
);

journey(
  'works that became ready together are announced as one, and once',
  async ({ page, device, backend }) => {
    await device.set('notifications.permission', 'granted');
    await backend.seed({ galleryTasks: { next: [{ duration: 60_000 }, { duration: 60_000 }] } });
    await generatePoster(page);
    await generatePoster(page);
    await page.goto('/pictures/art/koi/1/30x30.jpg');
    await backend.moveClock(62_000);
    await page.goto('/discover');
    const banner = page.getByTestId('generation-notification-banner');
    await expect(banner.getByRole('button', { name: /^2 works are ready/ })).toBeVisible();
    await expect.poll(() => notices(page)).toEqual(['2 works are ready']);
    await banner.getByRole('button', { name: 'Close' }).click();
    await expect(banner).toBeHidden();
    await expect.poll(() => notices(page)).toEqual([]);
    await page.reload();
    await page.waitForTimeout(3000);
    await expect(banner).toBeHidden();
  },
);

journey(
  'the next user of the phone hears nothing of it',
  async ({ page, context, device, backend }) => {
    await device.set('notifications.permission', 'granted');
    await generatePoster(page);
    await expect.poll(() => notices(page)).toEqual(['Generating your work']);
    backend.expectRefusal('GET /*');
    await context.clearCookies();
    await page.reload();
    await expect.poll(() => notices(page)).toEqual([]);
  },
);

journey(
  'a generation that failed is made again once, and its work opens',
  async ({ page, backend }) => {
    const retry = 'POST /gallery/tasks/:id/retry';
    const tasks = async (): Promise<GalleryTask[]> =>
      (await (await page.request.get('/api/gallery/tasks')).json()).data.items;
    const next = [{ duration: 1, errorCode: 'TIMEOUT', refund: 1 }, { duration: 300 }];
    await backend.seed({ galleryTasks: { next } });
    const wish = { templateId: 'prompt-poster', values: { line: '慢慢来' }, aspectRatio: '2:3' };
    const created = await page.request.post('/api/gallery/tasks', { data: wish });
    const before = await tasks();

    await page.goto(`/gallery/task/${(await created.json()).data.taskId}`);
    await expect(page.getByText('Some uses were returned')).toBeVisible();
    await backend.failNext(retry, { status: 429, headers: { 'Retry-After': '2' } });
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page.getByRole('button', { name: 'Try again in 2s' })).toBeDisabled();

    await backend.loseTrackOfNext(retry, 'GET /gallery/tasks');
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page.getByText(/Unable to retry/)).toBeVisible();
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page).toHaveURL(/\/gallery\/work\/work-.+owner=me/);
    expect(await tasks()).toHaveLength(before.length + 1);
  },
);

journey('a generation that does not exist is not waited for', async ({ page, backend }) => {
  backend.expectRefusal('GET /gallery/tasks/:id');
  await page.goto('/gallery/task/gone');
  await expect(page.getByText("This content can't be found")).toBeVisible();
  const asked = (await backend.calls('GET /gallery/tasks/:id')).length;
  await page.waitForTimeout(2000);
  expect(await backend.calls('GET /gallery/tasks/:id')).toHaveLength(asked);
});

journey('a guest who opens a generation signs in first', async ({ page, context }) => {
  await context.clearCookies();
  await page.goto('/gallery/task/..%2F..%2Finvite%3Fcode%3DX');
  await expect(page).toHaveURL(/\/login\?redirect=(?!.*%2F\.\.%2F)/);
});
