import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { fetchAvatarTask } from '../api';
import { memeKeys } from '../queries';
import type { AvatarTask } from './schema';

const AVATAR_POLL_DEFAULT_MS = 3000;
const AVATAR_POLL_MIN_MS = 1000;
const AVATAR_POLL_MAX_FAILURES = 5;

/** When to ask again; false for never. The server decides it, whatever the status is. */
export function getAvatarRefetchInterval(task: AvatarTask | undefined): number | false {
  if (!task) return AVATAR_POLL_DEFAULT_MS;
  if (!task.needsContinuePolling) return false;
  return Math.max(task.pollIntervalMs ?? AVATAR_POLL_DEFAULT_MS, AVATAR_POLL_MIN_MS);
}

export const shouldStopPolling = (failures: number) => failures >= AVATAR_POLL_MAX_FAILURES;

/** Follows a task to its end. `failures` are those since the last answer. */
export function useAvatarTask(taskId: string | null) {
  // The library's own count begins anew with every fetch.
  const [failed, setFailed] = useState({ taskId, count: 0 });
  const failures = failed.taskId === taskId ? failed.count : 0;
  const { data, refetch } = useQuery({
    queryKey: memeKeys.avatarTask(taskId ?? 'none'),
    queryFn: async () => {
      const task = await fetchAvatarTask(taskId ?? '').catch((error: unknown) => {
        setFailed((last) => ({
          taskId,
          count: last.taskId === taskId ? last.count + 1 : 1,
        }));
        throw error;
      });
      setFailed({ taskId, count: 0 });
      return task;
    },
    enabled: taskId !== null,
    retry: false,
    staleTime: 0,
    gcTime: 0,
    // Offline it fails too, so that the screen can say so.
    networkMode: 'always',
    refetchInterval: ({ state }) =>
      shouldStopPolling(failures) ? false : getAvatarRefetchInterval(state.data),
  });
  return { task: data, failures, refetch };
}
