import type { QueryKey } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

import { queryClient } from '@/lib/query-client';

/**
 * Whoever comes to the screen, or back to it, sees what has changed meanwhile: on another phone, or
 * by time. What is being read already is not read twice.
 */
export function useRefreshOnFocus(...outdated: QueryKey[]): void {
  const isFocused = useIsFocused();
  const refresh = useEffectEvent(() => {
    for (const queryKey of outdated) {
      void queryClient.invalidateQueries({ queryKey }, { cancelRefetch: false });
    }
  });
  useEffect(() => {
    if (isFocused) refresh();
  }, [isFocused]);
}
