import { focusManager, onlineManager } from '@tanstack/react-query';
import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';
import { AppState } from 'react-native';

import { refreshSession } from '@/data/session';
import { getLogger } from '@/lib/logger';

const logger = getLogger('NETWORK');

/** Queries that have grown old are fetched again when the app comes back to the foreground. */
export function setupFocusManager(): void {
  focusManager.setEventListener((setFocused) => {
    const subscription = AppState.addEventListener('change', (state) =>
      setFocused(state === 'active'),
    );
    return () => subscription.remove();
  });
}

/** Tells the query client whether the internet can be reached. Its requests wait while it cannot. */
export async function setupOnlineManager(): Promise<void> {
  const state = await getNetworkStateAsync().catch(() => null);
  // Without an answer, the client goes on as if it were online. Otherwise it would wait for ever.
  if (!state) return;
  const { isInternetReachable } = state;
  logger.debug('Initial network state', { isInternetReachable });
  onlineManager.setOnline(Boolean(isInternetReachable));
  onlineManager.setEventListener((setOnline) => {
    const subscription = addNetworkStateListener((state) => {
      const online = Boolean(state.isInternetReachable);
      logger.debug('Network state changed', { online });
      setOnline(online);
    });
    return () => subscription.remove();
  });
  // The auth client takes every start for an online one and would not ask again by itself.
  onlineManager.subscribe((online) => {
    if (online) void refreshSession();
  });
}
