import { useEffect, useEffectEvent, useState } from 'react';
import { z } from 'zod';

import { showError, showToast } from '@/components/ui/toast';
import { getViewerId, useViewerId } from '@/data/session';
import { useStoreOwner } from '@/data/store-owner';
import { saveImageGenerationResult } from '@/features/creation/image-files';
import type { GalleryTask, GalleryTaskProgress } from '@/features/gallery/tasks/schema';
import { getGalleryTaskOutcome, useGalleryTasks } from '@/features/gallery/tasks/task-polling';
import { useRefreshGeneratedUserAssets } from '@/features/gallery/user-assets/queries';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { useOneRunEach } from '@/lib/one-run';
import { ownedStore } from '@/lib/owned-store';
import { useIsMounted } from '@/lib/use-is-mounted';

import type { FindTarget } from './picture-target';
import { type ImageTemplateChoice, imageTemplateChoiceSchema } from './template-choices';

const jobSchema = z.object({
  taskId: z.string(),
  /** As it was sent: with the prompt and the proportions that the user chose. */
  template: imageTemplateChoiceSchema,
  kind: z.enum(['template', 'style']),
  /** The picture that the result is for, by its place and its first address. */
  targetInstanceId: z.string(),
  targetSourceUri: z.string(),
  /** The image of it that the generation began with. */
  targetImageUri: z.string(),
  /** The result is there, and only the library has to be read again. */
  applied: z.boolean().optional(),
});
export type ImageGenerationJob = z.infer<typeof jobSchema>;

/** One that still runs, as a tile shows it. */
export type ImageGenerationItem = Pick<ImageTemplateChoice, 'name' | 'thumbnail'> & {
  id: string;
  state: 'running' | 'finishing' | 'error';
  progress: GalleryTaskProgress | null | undefined;
  retry: () => void;
};

type Options = {
  storageKey: string;
  findTarget: FindTarget;
  /** Whether a result whose picture is gone still counts, because it is in the user's library. */
  whenGone: 'drop' | 'finish';
  doneText: (name: string) => string;
  /** What the log calls the pictures of this editor. */
  logName: string;
};

const logger = getLogger('EDITOR');

/**
 * The generations that an editor waits for. They outlive it and the app; while the editor is open,
 * each result is laid onto the picture that it was asked for.
 */
export function createPendingGenerations({
  storageKey,
  findTarget,
  whenGone,
  doneText,
  logName,
}: Options) {
  const useStore = ownedStore({
    key: storageKey,
    schema: { jobs: z.array(jobSchema) },
    empty: { jobs: [] as ImageGenerationJob[] },
  });
  const has = (taskId: string) => useStore.getState().jobs.some((job) => job.taskId === taskId);
  const setJobs = (change: (jobs: ImageGenerationJob[]) => ImageGenerationJob[]) =>
    useStore.setState(({ jobs }) => ({ jobs: change(jobs) }));

  /** False while the jobs are not those of the user, who may have changed since. */
  function enqueue(job: ImageGenerationJob): boolean {
    const viewerId = getViewerId();
    if (!viewerId || useStore.getState().ownerUserId !== viewerId) return false;
    if (!has(job.taskId)) setJobs((jobs) => [job, ...jobs]);
    return true;
  }

  const remove = ({ taskId }: ImageGenerationJob) =>
    setJobs((jobs) => jobs.filter((job) => job.taskId !== taskId));

  /** False when there is nothing left to do for it. */
  async function apply(
    job: ImageGenerationJob,
    resultUrl: string,
    isCurrent: () => boolean,
  ): Promise<boolean> {
    const { taskId, kind, template, targetInstanceId, targetSourceUri, targetImageUri } = job;
    const find = () => findTarget(targetInstanceId, targetSourceUri);
    const uri = find() && (await saveImageGenerationResult(resultUrl));
    if (!isCurrent()) return false;
    const target = find();
    if (!target && whenGone === 'drop') {
      remove(job);
      return false;
    }
    if (uri) {
      target?.addResult({ taskId, template, kind, uri, resultUrl, inputUri: targetImageUri });
    }
    setJobs((jobs) =>
      jobs.map((each) => (each.taskId === taskId ? { ...each, applied: true } : each)),
    );
    return true;
  }

  function usePendingGenerations(): ImageGenerationItem[] {
    useStoreOwner(useStore(({ syncUser }) => syncUser));
    const viewerId = useViewerId();
    const isOwn = useStore(({ ownerUserId }) => ownerUserId !== null && ownerUserId === viewerId);
    const stored = useStore(({ jobs }) => jobs);
    const jobs = isOwn ? stored : [];
    const tasks = useGalleryTasks(jobs.map(({ taskId }) => taskId));
    const refreshLibrary = useRefreshGeneratedUserAssets();
    const [failed, setFailed] = useState<readonly string[]>([]);
    const isMounted = useIsMounted();

    const handOff = useOneRunEach(async (taskId, job: ImageGenerationJob, task?: GalleryTask) => {
      const { template } = job;
      const isCurrent = () => isMounted() && getViewerId() === viewerId && has(taskId);
      const finish = async () => {
        const resultUrl = task?.phase === 'succeeded' ? task.resultUrl : null;
        if (!resultUrl) {
          remove(job);
          const text = i18n._('WBUrK9' /* “{0}” couldn't be generated */, { 0: template.name });
          showError(text);
          return;
        }
        if (!job.applied && !(await apply(job, resultUrl, isCurrent))) return;
        await refreshLibrary();
        if (!isCurrent()) return;
        remove(job);
        showToast(doneText(template.name));
      };
      await finish().catch((error: unknown) => {
        if (!isCurrent()) return;
        logger.warn(`${logName} generation handoff failed`, { taskId, error });
        setFailed((ids) => [...ids, taskId]);
        const text = i18n._('vE04eL' /* Couldn't add the result. Tap it to try again. */);
        showError(text);
      });
    });

    const outcomes = jobs.map(({ taskId }, index) =>
      failed.includes(taskId)
        ? 'stopped'
        : getGalleryTaskOutcome(tasks[index]?.data, tasks[index]?.error),
    );
    const handOffAll = useEffectEvent(() =>
      jobs.forEach((job, index) => {
        if (!['running', 'stopped'].includes(outcomes[index]!)) {
          void handOff(job.taskId, job, tasks[index]?.data);
        }
      }),
    );
    const standing = jobs.map(({ taskId }, index) => `${taskId}:${outcomes[index]}`).join();
    useEffect(() => handOffAll(), [standing]);

    return jobs.map(({ taskId, template: { name, thumbnail } }, index) => {
      const task = tasks[index];
      const hasFailed = outcomes[index] === 'stopped' || Boolean(task?.isError);
      const isFinishing = task?.data?.phase === 'succeeded';
      return {
        id: taskId,
        name,
        thumbnail,
        state: hasFailed ? 'error' : isFinishing ? 'finishing' : 'running',
        progress: task?.data?.progress,
        retry: () => {
          setFailed((ids) => ids.filter((id) => id !== taskId));
          void task?.refetch();
        },
      };
    });
  }

  return { useStore, enqueue, usePendingGenerations };
}
