import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';

import { refreshQueries } from '@/data/write';
import { galleryKeys } from '@/features/gallery/keys';
import type { GalleryTask } from '@/features/gallery/tasks/schema';
import { useMyGalleryTasks } from '@/features/gallery/tasks/queries';

import { generationSession, useGenerationSessionStore } from './generation-session-store';
import {
  dismissGenerationLocalNotifications,
  dismissPendingTaskNotification,
  showGenerationCompletedLocalNotification,
} from './local-notifications';

export type GenerationNotice = {
  kind: 'running' | 'completed';
  /** In the order in which they were noticed. The notice speaks of the last one. */
  tasks: GalleryTask[];
};

const SHOWN_MS = { completed: 15_000, running: 2200 } as const;

const isCompleted = ({ phase, workId }: GalleryTask) => phase === 'succeeded' && Boolean(workId);

/** The work is made a moment after the picture, and only then is there something to open. */
const isGenerationPending = ({ phase, workId }: GalleryTask) =>
  phase === 'running' || (phase === 'succeeded' && !workId);

const idsOf = (tasks: GalleryTask[]) => tasks.map(({ id }) => id);

/** A newer record takes the place of the older one. */
function mergeNoticeTasks(tasks: GalleryTask[], newer: GalleryTask[]): GalleryTask[] {
  const merged = new Map([...tasks, ...newer].map((task) => [task.id, task]));
  return [...merged.values()];
}

export const useGenerationNotice = create<{ notice: GenerationNotice | null }>()(() => ({
  notice: null,
}));

let timer: ReturnType<typeof setTimeout>;

function show(notice: GenerationNotice | null): void {
  clearTimeout(timer);
  useGenerationNotice.setState({ notice });
  if (notice) timer = setTimeout(() => show(null), SHOWN_MS[notice.kind]);
}

/** The user has opened or closed the notice, so its works need no further one. */
export function settleGenerationNotice(): void {
  const { notice } = useGenerationNotice.getState();
  if (!notice) return;
  const ids = idsOf(notice.tasks);
  generationSession.markSeen(...ids);
  show(null);
  void dismissGenerationLocalNotifications(ids);
}

/** Whether a task was running at the last call; its own screen may learn of its end first. */
let wasPending = false;

/** Says what is new about the followed tasks. Each is announced as running and as completed once. */
function announce(followed: GalleryTask[]): void {
  const session = useGenerationSessionStore.getState();
  const known = new Set([...session.seenTaskIds, ...session.presentedCompletionTaskIds]);
  const completed = followed.filter((task) => isCompleted(task) && !known.has(task.id));
  const pending = followed.filter(isGenerationPending);
  const started = pending.filter(({ id }) => !session.presentedRunningTaskIds.includes(id));
  const failed = followed.filter(({ phase }) => phase === 'failed');

  const { notice: earlier } = useGenerationNotice.getState();
  if (started.length > 0) {
    generationSession.markPresented('running', ...idsOf(started));
    if (earlier?.kind !== 'completed') {
      const tasks = mergeNoticeTasks(earlier?.tasks ?? [], started);
      show({ kind: 'running', tasks });
    }
  }
  if (completed.length > 0) {
    tellCompleted(completed);
    const tasks = earlier?.kind === 'completed' ? earlier.tasks : [];
    show({ kind: 'completed', tasks: mergeNoticeTasks(tasks, completed) });
  } else if (pending.length === 0 && (failed.length > 0 || wasPending)) {
    // While the phone says that something is being made, its notice cannot be swiped away.
    void dismissGenerationLocalNotifications(idsOf(failed));
  }
  wasPending = pending.length > 0;
}

function tellCompleted(tasks: GalleryTask[]): void {
  generationSession.markPresented('completed', ...idsOf(tasks));
  void showGenerationCompletedLocalNotification(
    tasks.map(({ id, templateTitle, workId }) => ({
      taskId: id,
      templateTitle: templateTitle ?? '',
      workId: workId ?? '',
    })),
  );
  tasks.forEach(({ id }) => void dismissPendingTaskNotification(id));
  void refreshQueries([
    galleryKeys.publications(),
    galleryKeys.userAssetsAll(),
    galleryKeys.inbox(),
  ]);
}

/** Follows the user's generations for as long as the app runs. */
export function useFollowedGenerations(): void {
  const pathname = usePathname();
  const owner = useGenerationSessionStore(({ ownerUserId }) => ownerUserId);
  const taskIds = useGenerationSessionStore((session) => session.taskIds);
  const { data } = useMyGalleryTasks(taskIds.length > 0);
  const followed = taskIds.flatMap((id) => data?.items.find((task) => task.id === id) ?? []);
  // A notice belongs to the screen and the user that it was shown to.
  useEffect(() => () => show(null), [pathname, owner]);

  const standing = followed.map(({ id, phase, workId }) => `${id}:${phase}:${workId}`).join('|');
  const announceNews = useEffectEvent(() => announce(followed));
  useEffect(() => announceNews(), [standing]);
}
