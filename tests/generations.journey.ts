import type { GalleryTask } from '@/features/gallery/schema';

import { expect, journey } from './support/journey';

journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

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
    await expect(page.getByText('Some of the uses for this one were returned')).toBeVisible();
    await backend.failNext(retry, { status: 429, headers: { 'Retry-After': '2' } });
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page.getByRole('button', { name: 'Try again in 2s' })).toBeDisabled();

    await backend.loseNextAnswer(retry);
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page.getByText(/Unable to retry/)).toBeVisible();
    await page.getByRole('button', { name: 'Generate again' }).click();
    await expect(page).toHaveURL(/\/gallery\/work\/work-/);
    expect(await tasks()).toHaveLength(before.length + 1);
  },
);

journey('a guest who opens a generation signs in first', async ({ page, context }) => {
  await context.clearCookies();
  await page.goto('/gallery/task/..%2F..%2Finvite%3Fcode%3DX');
  await expect(page).toHaveURL(/\/login\?redirect=(?!.*%2F\.\.%2F)/);
});
