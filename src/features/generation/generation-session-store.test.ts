import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import { storage } from '@/lib/storage';

const KEY = 'gallery-generation-session-v1';
const input: GalleryTaskInput = { templateId: 't', values: {}, aspectRatio: '1:1' };
const names = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => `task-${from + index}`);

/** What the app had stored is read when the module loads. */
function start(stored: object) {
  storage.set(KEY, JSON.stringify({ state: stored, version: 0 }));
  type Module = typeof import('./generation-session-store');
  const { useGenerationSessionStore, generationSession } = jest.requireActual<Module>(
    './generation-session-store',
  );
  return { store: useGenerationSessionStore, ...generationSession };
}

test('what was stored is cut to what counts, and the life of a task follows', () => {
  const { store, activate, markPresented, markSeen } = start({
    ownerUserId: 'lin',
    taskIds: [...names(1, 25), 'seen-60'],
    seenTaskIds: Array.from({ length: 60 }, (_, index) => `seen-${index + 1}`),
    presentedRunningTaskIds: null,
    presentedCompletionTaskIds: ['task-6', 'task-7'],
    taskInputs: { 'task-6': 'a stranger' },
  });
  const state = store.getState;
  expect(state()).toMatchObject({ taskIds: names(6, 25), presentedRunningTaskIds: [] });
  expect(state().seenTaskIds).toHaveLength(50);
  expect(state().taskInputs.size).toBe(0);

  activate('task-26', input);
  expect(state().taskIds).toEqual(names(7, 26));
  expect(state()).toMatchObject({ presentedCompletionTaskIds: ['task-7'], seenTaskIds: [] });

  const listener = jest.fn();
  store.subscribe(listener);
  markPresented('completed', 'task-8', 'task-8', '');
  markPresented('completed', 'task-8');
  expect(state().presentedCompletionTaskIds).toEqual(['task-7', 'task-8']);
  markSeen('task-8', 'elsewhere');
  markSeen('task-8');
  expect(state().seenTaskIds).toEqual(['task-8', 'elsewhere']);
  expect(state().taskIds).not.toContain('task-8');
  expect(listener).toHaveBeenCalledTimes(2);

  state().syncUser('lin');
  expect(state().taskInputs.get('task-26')).toBe(input);
  state().syncUser('akin');
  expect(state()).toMatchObject({ taskIds: [], seenTaskIds: [] });
  expect(state().taskInputs.size).toBe(0);
});
