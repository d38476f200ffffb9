import { focusManager, onlineManager } from '@tanstack/react-query';
import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';
import { AppState } from 'react-native';

import { refreshSession } from '@/data/session';
import { SITE_ORIGIN } from '@/lib/config';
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

const SERVER_ANSWERS_WITHIN_MS = 5000;

/**
 * Android takes a network for one without internet when a server of Google does not answer. Where
 * that is blocked, and in an emulator without internet, ours may answer all the same.
 */
async function doesServerAnswer(): Promise<boolean> {
  try {
    // The sign-in page of a hotel's network comes as a redirect.
    const signal = AbortSignal.timeout(SERVER_ANSWERS_WITHIN_MS);
    // A kept answer would say nothing about the network.
    await fetch(SITE_ORIGIN, { method: 'HEAD', redirect: 'error', cache: 'no-store', signal });
    return true;
  } catch {
    return false;
  }
}

const isSameState = (one: NetworkState, other: NetworkState) =>
  one.type === other.type &&
  one.isConnected === other.isConnected &&
  one.isInternetReachable === other.isInternetReachable;

/** Tells the query client whether the internet can be reached. Its requests wait while it cannot. */
export async function setupOnlineManager(): Promise<void> {
  const readState = () => getNetworkStateAsync().catch(() => null);
  const state = await readState();
  // Without an answer, the client goes on as if it were online. Otherwise it would wait for ever.
  if (!state) return;
  let latest: NetworkState = {};
  const follow = async (told: NetworkState) => {
    // Android tells the same again whenever the signal gets weaker or stronger.
    const current = isSameState(told, latest) ? latest : told;
    if (current === latest && onlineManager.isOnline()) return;
    latest = current;
    onlineManager.setOnline(Boolean(current.isInternetReachable));
    if (current.isInternetReachable) return;
    if ((await doesServerAnswer()) && latest === current) onlineManager.setOnline(true);
  };
  logger.debug('Initial network state', { isInternetReachable: state.isInternetReachable });
  void follow(state);
  onlineManager.setEventListener(() => {
    const network = addNetworkStateListener((state) => {
      logger.debug('Network state changed', { online: Boolean(state.isInternetReachable) });
      void follow(state);
    });
    // Android can take the network from an app in the background, and does not tell when it is back.
    const appState = AppState.addEventListener('change', async (next) => {
      if (next !== 'active' || onlineManager.isOnline()) return;
      const state = await readState();
      if (state) void follow(state);
    });
    return () => {
      network.remove();
      appState.remove();
    };
  });
  // The auth client takes every start for an online one and would not ask again by itself.
  onlineManager.subscribe((online) => {
    if (online) void refreshSession();
  });
}
