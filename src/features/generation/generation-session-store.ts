import { z } from 'zod';

import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import { ownedStore } from '@/lib/owned-store';

const MOST_FOLLOWED = 20;
const MOST_NOTED = 50;

/** Ids of tasks, oldest first. */
type GenerationSession = {
  taskIds: string[];
  presentedRunningTaskIds: string[];
  presentedCompletionTaskIds: string[];
  /** The user has opened or put away their result. */
  seenTaskIds: string[];
  /** What each was made from, for as long as the app runs. */
  taskInputs: ReadonlyMap<string, GalleryTaskInput>;
};

const ids = z.array(z.string());

/** The generations that the app follows for the user, and what it has said about them. */
export const useGenerationSessionStore = ownedStore({
  key: 'gallery-generation-session-v1',
  schema: {
    taskIds: ids,
    presentedRunningTaskIds: ids,
    presentedCompletionTaskIds: ids,
    seenTaskIds: ids,
  },
  empty: {
    taskIds: [],
    presentedRunningTaskIds: [],
    presentedCompletionTaskIds: [],
    seenTaskIds: [],
    taskInputs: new Map(),
  } as GenerationSession,
});
const { getState, setState } = useGenerationSessionStore;

const newest = (list: string[], most: number) => list.slice(-most);

// A task that the user has seen can be followed again, but only until the app is restarted.
setState(({ seenTaskIds, taskIds }) => {
  const seen = newest(seenTaskIds, MOST_NOTED);
  const unseen = taskIds.filter((id) => !seen.includes(id));
  return { seenTaskIds: seen, taskIds: newest(unseen, MOST_FOLLOWED) };
});

/** The same list when it has all of them, so that nobody is told of a change. */
function appendUniqueTaskIds(list: string[], added: string[]): string[] {
  const all = [...new Set([...list, ...added.filter(Boolean)])];
  return all.length > list.length ? newest(all, MOST_NOTED) : list;
}

export const generationSession = {
  /** Follows a task that was just created. */
  activate(taskId: string, input: GalleryTaskInput): void {
    setState((session) => {
      const taskIds = session.taskIds.includes(taskId)
        ? session.taskIds
        : newest([...session.taskIds, taskId], MOST_FOLLOWED);
      const followed = (list: string[]) => list.filter((id) => taskIds.includes(id));
      return {
        taskIds,
        presentedRunningTaskIds: followed(session.presentedRunningTaskIds),
        presentedCompletionTaskIds: followed(session.presentedCompletionTaskIds),
        seenTaskIds: followed(session.seenTaskIds),
        taskInputs: new Map(session.taskInputs).set(taskId, input),
      };
    });
  },

  /** Each is announced once as running and once as completed, also over a restart. */
  markPresented(kind: 'running' | 'completed', ...taskIds: string[]): void {
    const field = kind === 'completed' ? 'presentedCompletionTaskIds' : 'presentedRunningTaskIds';
    const list = getState()[field];
    const next = appendUniqueTaskIds(list, taskIds);
    if (next !== list) setState({ [field]: next });
  },

  /** The user knows how they ended: they are followed no longer. */
  markSeen(...taskIds: string[]): void {
    const session = getState();
    const seenTaskIds = appendUniqueTaskIds(session.seenTaskIds, taskIds);
    const left = session.taskIds.filter((id) => !taskIds.includes(id));
    const hasChanged = seenTaskIds !== session.seenTaskIds || left.length < session.taskIds.length;
    if (hasChanged) setState({ seenTaskIds, taskIds: left });
  },
};
