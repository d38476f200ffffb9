import { I18nProvider } from '@lingui/react';
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { changeLocale, i18n, initI18n } from '@/lib/i18n/i18n';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { GalleryApiError } from '../api';
import type { GalleryTask, GalleryTaskProgress } from './schema';
import { useCreateGalleryTask } from './mutations';
import {
  getGalleryTaskOutcome,
  getGalleryTaskProgressPercent,
  useGalleryTaskPolling,
  useGalleryTaskProgressPresentation,
  useGalleryTasksPolling,
} from './task-polling';
import { useMyGalleryTasks } from './queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

const generation = { templateId: 'prompt-poster', values: { line: '慢慢来' }, aspectRatio: '3:4' };

async function start(plan: { duration: number; errorCode?: string }): Promise<string> {
  app.seed({ galleryTasks: { next: [plan] } });
  const { result, unmount } = await app.mount(useCreateGalleryTask);
  let taskId = '';
  await act(async () => {
    ({ taskId } = await result.current.mutateAsync(generation));
  });
  await unmount();
  return taskId;
}

const twoPolls = () => act(async () => new Promise((resolve) => setTimeout(resolve, 3200)));

test('generations are followed to their end, and no longer', async () => {
  const id = await start({ duration: 1000 });
  const failingId = await start({ duration: 1000, errorCode: 'IMAGE_FAILED' });
  const seen: string[] = [];
  const { result, unmount } = await app.mount(() => {
    const { data } = useGalleryTaskPolling(id);
    const mine = useMyGalleryTasks().data;
    const failing = useGalleryTaskPolling(failingId).data;
    const outcome = getGalleryTaskOutcome(data);
    if (seen.at(-1) !== outcome) seen.push(outcome);
    return { data, mine, failing };
  });
  await waitFor(() => expect(result.current.data?.workId).toBeTruthy());
  const failure = { phase: 'failed', errorCode: 'IMAGE_FAILED' };
  await waitFor(() => expect(result.current.failing).toMatchObject(failure));
  expect(seen).toEqual(['running', 'done']);
  await waitFor(() => expect(result.current.mine?.hasRunning).toBe(false));
  const routes = [
    `GET /gallery/tasks/${id}`,
    `GET /gallery/tasks/${failingId}`,
    'GET /gallery/tasks',
  ];
  const asked = () => routes.map((route) => app.calls(route).length);
  const before = asked();
  await twoPolls();
  expect(asked()).toEqual(before);
  await unmount();
});

test('an answer that fails does not end the polling of one task, but does among several', async () => {
  const ids = [await start({ duration: 60_000 }), await start({ duration: 60_000 })];
  const [first, second] = ids as [string, string];
  const fail = (id: string) =>
    app.switches.arm(`GET /gallery/tasks/${id}`, { status: 500, times: 3 });

  fail(first);
  const single = await app.mount(
    () => useGalleryTaskPolling(first),
    ({ isError }) => isError,
  );
  await waitFor(() => expect(single.result.current.data?.phase).toBe('running'));
  await single.unmount();

  fail(second);
  const { result, unmount } = await app.mount(
    () => useGalleryTasksPolling(ids),
    ([, other]) => other!.isError,
  );
  const asked = ids.map((id) => app.calls(`GET /gallery/tasks/${id}`).length);
  await twoPolls();
  const [more, none] = ids.map(
    (id, index) => app.calls(`GET /gallery/tasks/${id}`).length - asked[index]!,
  );
  expect(more).toBeGreaterThan(0);
  expect(none).toBe(0);
  await act(async () => void result.current[1]?.refetch());
  await waitFor(() => expect(result.current[1]?.data?.phase).toBe('running'));
  await unmount();
});

const task = (fields: Partial<GalleryTask>) =>
  ({ id: 't', phase: 'succeeded', needsContinuePolling: false, ...fields }) as GalleryTask;
const gone = new GalleryApiError('NOT_FOUND', '', 404);
const result = { resultUrl: 'r.jpg', workId: 'w' };

test.each([
  ['running', undefined, undefined],
  ['running', undefined, new TypeError('no network')],
  ['gone', task({ phase: 'running' }), gone],
  ['running', task({ phase: 'running' }), undefined],
  ['running', task({ resultUrl: 'r.jpg', needsContinuePolling: true }), undefined],
  ['done', task({ ...result, needsContinuePolling: true }), undefined],
  ['done', task({ resultUrl: 'r.jpg' }), undefined],
  ['failed', task({}), undefined],
  ['failed', task({ phase: 'failed' }), undefined],
])('%s: a task that reads %j and fails with %j', (outcome, record, error) => {
  expect(getGalleryTaskOutcome(record, error)).toBe(outcome);
});

test.each<[number | null, GalleryTaskProgress | undefined]>([
  [null, undefined],
  [null, { expectedRemainingMs: 5 }],
  [75, { expectedTotalMs: 10_000, expectedRemainingMs: 2_500 }],
  [95, { expectedTotalMs: 10_000, expectedRemainingMs: 0 }],
  [0, { expectedTotalMs: 10_000, expectedRemainingMs: 12_000 }],
  [25, { expectedTotalMs: 0, expectedRemainingMs: 5, stageIndex: 1, stageCount: 4 }],
  [95, { stageIndex: 5, stageCount: 4 }],
  [null, { stageIndex: 1, stageCount: NaN }],
])('%s percent for %j', (percent, progress) => {
  expect(getGalleryTaskProgressPercent(progress)).toBe(percent);
});

test.each([
  [{ stage: 'queued', queuePosition: 2.2 }, 'In queue', 'Tasks ahead: 3', 'Tasks ahead: 3'],
  [{ stage: 'queued', queuePosition: 0 }, 'In queue', null, 'In queue'],
  [{ stage: 'new', queuePosition: 2 }, 'Generating', null, 'Generating'],
  [{ expectedRemainingMs: -1 }, 'Generating', null, 'Almost done'],
  [{ expectedRemainingMs: 59_999 }, 'Generating', null, 'About 60 sec remaining'],
  [{ expectedRemainingMs: 60_000 }, 'Generating', null, 'About 1 min remaining'],
  [{ expectedRemainingMs: 60_001 }, 'Generating', null, 'About 2 min remaining'],
])('%j is presented', async (progress, stageLabel, queueLabel, accessibilityValueText) => {
  initI18n();
  changeLocale('en');
  const { result } = await renderHook(() => useGalleryTaskProgressPresentation(progress), {
    wrapper: ({ children }) => <I18nProvider i18n={i18n}>{children}</I18nProvider>,
  });
  expect(result.current).toMatchObject({ stageLabel, queueLabel, accessibilityValueText });
});
