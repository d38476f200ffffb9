import type { GalleryTask } from '@/features/gallery/tasks/schema';
import type { GalleryWork } from '@/features/gallery/works/schema';

export type Creation =
  | { kind: 'generating'; key: string; task: GalleryTask }
  | { kind: 'work'; key: string; work: GalleryWork }
  /** Finished, but the list of works does not have it yet. */
  | { kind: 'finished'; key: string; task: GalleryTask; workId: string };

/** What runs comes first, then the works, then those that only their tasks know of so far. */
export function mergeCreations(
  works: readonly GalleryWork[],
  tasks: readonly GalleryTask[],
): Creation[] {
  const shown = works.filter(({ status }) => status !== 'ARCHIVED');
  const ids = new Set(shown.map(({ id }) => id));
  const generating = tasks.filter(
    ({ phase, workId }) => phase === 'running' || (phase === 'succeeded' && !workId),
  );
  return [
    ...generating.map((task) => ({ kind: 'generating' as const, key: `task:${task.id}`, task })),
    ...shown.map((work) => ({ kind: 'work' as const, key: work.id, work })),
    ...tasks.flatMap((task) => {
      const { id, phase, workId, workStatus } = task;
      const isMissing =
        phase === 'succeeded' && workId && workStatus !== 'ARCHIVED' && !ids.has(workId);
      return isMissing
        ? [{ kind: 'finished' as const, key: `completed-task:${id}`, task, workId }]
        : [];
    }),
  ];
}
