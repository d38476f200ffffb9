/*
 * Runs pending generations against the test app, from creating a task to laying its result onto a
 * picture. A fake target records the task ids it receives, so a result applied twice would show up
 * as a second entry. The store outlives each mounted editor, which lets the test close one, open
 * another and look at what is left.
 */
import { act, waitFor } from '@testing-library/react-native';

import { useCreateGalleryTask } from '@/features/gallery/tasks/mutations';
import { useUserAssets } from '@/features/gallery/user-assets/queries';
import { changeLocale, initI18n } from '@/lib/i18n/i18n';

import { runGallery } from '../../../tests/support/unit-gallery';
import { createPendingGenerations } from './pending-generations';
import type { PictureTarget } from './picture-target';

const app = runGallery();
beforeAll(async () => {
  initI18n();
  changeLocale('en');
  await app.signInAs('linxi');
});

/** An editor with one picture, and what the tools have added to it. */
const results: string[] = [];
/**
 * Only addResult is there, hence the cast; it is the one method of a target that the handoff
 * calls.
 */
const target = { addResult: ({ taskId }) => void results.push(taskId) } as PictureTarget;
const generations = createPendingGenerations({
  storageKey: 'pending',
  // Any other id stands for a picture that has been removed.
  findTarget: (id) => (id === 'picture' ? target : null),
  whenGone: 'drop',
  doneText: (name) => name,
  logName: 'Product image',
});

/**
 * Creates a task on the test server and enqueues it as a job for the given picture. The plan
 * shapes how that task ends; without an errorCode it succeeds.
 */
async function start(targetInstanceId: string, plan: { errorCode?: string } = {}) {
  app.seed({ galleryTasks: { next: [{ duration: 1, ...plan }] } });
  const { result, unmount } = await app.mount(useCreateGalleryTask);
  let taskId = '';
  await act(async () => {
    const wish = { templateId: 'prompt-poster', values: { line: '光' }, aspectRatio: '1:1' };
    ({ taskId } = await result.current.mutateAsync(wish));
    const isKept = generations.enqueue({
      ...{ taskId, kind: 'template', targetInstanceId },
      ...{ targetSourceUri: 'photo', targetImageUri: 'photo' },
      template: {
        ...{ id: 'prompt-poster', kind: 'PROMPT', name: 'Poster', prompt: '' },
        ...{ thumbnail: { uri: '' }, defaultRatio: '1:1', source: 'recommended' },
      },
    });
    // enqueue answers false unless the store belongs to the signed-in user, so this also checks
    // ownership.
    expect(isKept).toBe(true);
  });
  await unmount();
  return taskId;
}

const open = () =>
  app.mount(() => {
    useUserAssets();
    return generations.usePendingGenerations();
  });

test('each result is laid onto its picture once, and the others leave nothing behind', async () => {
  const editor = await open();
  const made = await start('picture');
  await start('picture that is gone');
  await start('picture', { errorCode: 'TIMEOUT' });
  // The result is there, but the library cannot be read again.
  app.switches.arm('GET /user-assets', { status: 500, times: 3 });
  // One job of three remains. The second had no target and was dropped, the third had no result,
  // and the first was applied before the library refresh failed.
  await waitFor(() => expect(editor.result.current).toMatchObject([{ id: made, state: 'error' }]));
  expect(results).toEqual([made]);

  // The editor was closed meanwhile, and the app too.
  await editor.unmount();
  // The list of failed ids lives in the hook, so a new editor starts without it and hands the job
  // off again. As the job is stored as applied, only the refresh is repeated.
  const again = await open();
  await waitFor(() => expect(again.result.current).toEqual([]));
  expect(results).toEqual([made]);

  await start('picture');
  await act(async () => {
    await app.signInAs('akin');
  });
  // Reads the store itself, because the hook returns an empty list for another user's jobs even if
  // they were still stored.
  await waitFor(() => expect(generations.useStore.getState().jobs).toEqual([]));
  await again.unmount();
});
