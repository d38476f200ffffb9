import type { QueryKey } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';

import { queryClient } from '@/lib/query-client';

/** What is being read already is not read twice. */
const ONCE = { cancelRefetch: false };

/**
 * Whoever comes to the screen, or back to it, sees what has changed meanwhile: on another phone, or
 * by time.
 */
export function useRefreshOnFocus(...queryKeys: QueryKey[]): void {
  useOnFocus(() => {
    for (const queryKey of queryKeys) void queryClient.invalidateQueries({ queryKey }, ONCE);
  });
}

/** The same for what seldom changes: only what has grown old is read again. */
export function useRefreshOldOnFocus(...queryKeys: QueryKey[]): void {
  useOnFocus(() => {
    for (const queryKey of queryKeys) {
      void queryClient.refetchQueries({ queryKey, type: 'active', stale: true }, ONCE);
    }
  });
}

const useReopenings = create<{ count: number }>()(() => ({ count: 0 }));

/** For a link to the screen that is in front already: it is read as if it had just been opened. */
export function refreshFrontScreen(): void {
  useReopenings.setState(({ count }) => ({ count: count + 1 }));
  void queryClient.refetchQueries({ type: 'active', stale: true }, ONCE);
}

function useOnFocus(act: () => void): void {
  const isFocused = useIsFocused();
  const reopenings = useReopenings(({ count }) => count);
  const actNow = useEffectEvent(act);
  useEffect(() => {
    if (isFocused) actNow();
  }, [isFocused, reopenings]);
}
