import { queryOptions, useQueries, useQuery } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';

import { checkData } from '@/data/read-data';
import { isMissingError } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryKeys } from '../keys';
import {
  type GalleryTask,
  type GalleryTaskList,
  type GalleryTaskProgress,
  galleryTaskSchema,
} from './schema';

const POLLING_INTERVAL_MS = 1500;

export const getGalleryTaskPollingInterval = (task?: GalleryTask) =>
  task && !task.needsContinuePolling ? false : POLLING_INTERVAL_MS;

export const getMyGalleryTasksPollingInterval = (list?: GalleryTaskList) =>
  list?.hasRunning ? POLLING_INTERVAL_MS : false;

const taskQuery = (id: string) =>
  queryOptions({
    queryKey: galleryKeys.task(id),
    queryFn: async () =>
      checkData(galleryTaskSchema, await galleryGet(apiPath`/gallery/tasks/${id}`)),
  });

/** Follows one task until its end. Polling goes on when an answer fails. */
export const useGalleryTaskPolling = (id = '') =>
  useQuery({
    ...taskQuery(id),
    enabled: useAuthenticatedGalleryQueryEnabled(id !== ''),
    refetchInterval: ({ state }) =>
      getGalleryTaskOutcome(state.data, state.error) !== 'gone' &&
      getGalleryTaskPollingInterval(state.data),
  });

/** Follows several tasks. One that cannot be read stops, until somebody asks for it again. */
export function useGalleryTasksPolling(ids: readonly string[]) {
  const enabled = useAuthenticatedGalleryQueryEnabled();
  return useQueries({
    queries: ids.map((id) => ({
      ...taskQuery(id),
      enabled,
      refetchInterval: ({ state }: { state: { status: string; data?: GalleryTask } }) =>
        state.status === 'error' ? false : getGalleryTaskPollingInterval(state.data),
    })),
  });
}

export { useGalleryTasksPolling as useGalleryTasks };
/** @later */
export const useGalleryTask = useGalleryTaskPolling;

type GalleryTaskOutcome = 'running' | 'done' | 'failed' | 'gone';

/**
 * Where a task stands, from its record and from the failure of its last read. The server calls it
 * succeeded a moment before the picture and its work can be had; until then it still runs.
 */
export function getGalleryTaskOutcome(task?: GalleryTask, error?: unknown): GalleryTaskOutcome {
  if (isMissingError(error)) return 'gone';
  if (!task || task.phase === 'running') return 'running';
  if (task.phase !== 'succeeded') return 'failed';
  if (task.needsContinuePolling && !(task.resultUrl && task.workId)) return 'running';
  return task.resultUrl || task.workId ? 'done' : 'failed';
}

const MAX_PERCENT = 95;
const MINUTE_MS = 60_000;

const isFinite = (value: number | null | undefined): value is number => Number.isFinite(value);

/** How far a running task has come, by its time or else by its stages; never quite at the end. */
export function getGalleryTaskProgressPercent(
  progress?: GalleryTaskProgress | null,
): number | null {
  const { expectedTotalMs, expectedRemainingMs, stageIndex, stageCount } = progress ?? {};
  let share: number;
  if (isFinite(expectedTotalMs) && expectedTotalMs > 0 && isFinite(expectedRemainingMs)) {
    share = (expectedTotalMs - Math.max(0, expectedRemainingMs)) / expectedTotalMs;
  } else if (isFinite(stageCount) && stageCount > 0 && isFinite(stageIndex)) {
    share = stageIndex / stageCount;
  } else {
    return null;
  }
  return Math.min(MAX_PERCENT, Math.max(0, Math.floor(share * 100)));
}

/** @later */
export type GalleryTaskProgressPresentation = ReturnType<typeof useGalleryTaskProgressPresentation>;

const STAGE_LABELS = new Map([
  ['queued', 'DWwHbB' /* In queue */],
  ['preparing', 'Qkwd-H' /* Preparing */],
  ['rendering', 'ia47dT' /* Drawing */],
  ['finalizing', 'AMq1H7' /* Finishing */],
]);

export function useGalleryTaskProgressPresentation(progress?: GalleryTaskProgress | null) {
  const { _ } = useLingui();
  const { stage, queuePosition, expectedRemainingMs } = progress ?? {};
  const percent = getGalleryTaskProgressPercent(progress);
  const stageLabel = _(STAGE_LABELS.get(stage ?? '') ?? 'KWDEJH' /* Generating */);
  const queueLabel =
    stage === 'queued' && isFinite(queuePosition) && queuePosition > 0
      ? _('5tk45v' /* Tasks ahead: {queuePosition} */, { queuePosition: Math.ceil(queuePosition) })
      : null;
  const timingLabel = isFinite(expectedRemainingMs) ? describeTime(expectedRemainingMs) : null;

  function describeTime(ms: number): string {
    if (ms <= 0) return _('JlGd4g' /* Almost done */);
    return ms < MINUTE_MS
      ? _('Ul4od5' /* About {seconds} sec remaining */, { seconds: Math.ceil(ms / 1000) })
      : _('E9O99W' /* About {minutes} min remaining */, { minutes: Math.ceil(ms / MINUTE_MS) });
  }

  return {
    percent,
    percentLabel: percent === null ? null : _('8eIrhB' /* {pct}% */, { pct: percent }),
    stageLabel,
    queueLabel,
    timingLabel,
    accessibilityValueText: timingLabel ?? queueLabel ?? stageLabel,
  };
}
