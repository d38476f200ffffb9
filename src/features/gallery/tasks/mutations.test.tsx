import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useCreateGalleryTask } from './mutations';
import { useMyGalleryCreditBalance, useMyGalleryTasks } from './queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

const generation = { templateId: 'prompt-poster', values: { line: '慢慢来' }, aspectRatio: '3:4' };

test('a generation whose answer is lost exists once, and is paid for once', async () => {
  const { result, unmount } = await app.mount(
    () => ({
      tasks: useMyGalleryTasks().data?.items.length,
      balance: useMyGalleryCreditBalance().data?.balance,
      create: useCreateGalleryTask(),
    }),
    ({ tasks, balance }) => tasks !== undefined && balance !== undefined,
  );
  const tasks = result.current.tasks!;
  const balance = result.current.balance!;
  app.switches.arm('POST /gallery/tasks', { loseAnswer: true, hidesIn: 'GET /gallery/tasks' });
  await act(async () => result.current.create.mutate(generation));
  await waitFor(() => expect(result.current.create.isError).toBe(true));
  // It shows without being asked for again.
  await waitFor(() => expect(result.current.tasks).toBe(tasks + 1));

  await act(async () => result.current.create.mutateAsync(generation));
  await waitFor(() => expect(result.current.balance).toBe(balance - 4));
  expect(result.current.tasks).toBe(tasks + 1);
  await act(async () => result.current.create.mutateAsync(generation));
  await waitFor(() => expect(result.current.tasks).toBe(tasks + 2));
  await unmount();
});

test('refused for want of credits, a generation brings the true balance', async () => {
  const { result, unmount } = await app.mount(
    () => ({ balance: useMyGalleryCreditBalance().data?.balance, create: useCreateGalleryTask() }),
    ({ balance }) => balance !== undefined,
  );
  app.seed({ galleryTasks: { credits: { linxi: 1 } } });
  await act(async () => result.current.create.mutate(generation));
  await waitFor(() => expect(result.current.create.isError).toBe(true));
  expect(result.current.balance).toBe(1);
  await unmount();
});
