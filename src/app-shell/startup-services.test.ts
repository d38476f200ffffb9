import { waitFor } from '@testing-library/react-native';
import type { NetworkState } from 'expo-network';

import { runBackend } from '../../tests/support/unit-backend';

jest.mock('expo-network', () => ({
  getNetworkStateAsync: jest.fn(),
  addNetworkStateListener: jest.fn(() => ({ remove: () => {} })),
}));

const backend = runBackend();
const LOOKS_DEAD = { isConnected: true, isInternetReachable: false };

async function startWith(state: NetworkState, origin: string) {
  jest.resetModules();
  process.env.EXPO_PUBLIC_SITE_ORIGIN = origin;
  const network = jest.requireMock('expo-network');
  network.getNetworkStateAsync.mockResolvedValue(state);
  const { onlineManager } =
    jest.requireActual<typeof import('@tanstack/react-query')>('@tanstack/react-query');
  const services = jest.requireActual<typeof import('./startup-services')>('./startup-services');
  const { AppState } = jest.requireActual<typeof import('react-native')>('react-native');
  const watching = jest.spyOn(AppState, 'addEventListener');
  const requests = jest.spyOn(globalThis, 'fetch');
  await services.setupOnlineManager();
  await Promise.allSettled(requests.mock.results.map(({ value }) => value));
  await new Promise((resolve) => setTimeout(resolve));
  const tell = (next: NetworkState) => network.addNetworkStateListener.mock.lastCall[0](next);
  const comeBack = () => watching.mock.lastCall?.[1]('active');
  return { onlineManager, tell, comeBack };
}

const UNREACHABLE = 'http://127.0.0.1:9';
const NO_NETWORK = { isConnected: false, isInternetReachable: false };

test.each([
  ['the system has found the internet', true, { isInternetReachable: true }, UNREACHABLE],
  ['only our server answers', true, LOOKS_DEAD, undefined],
  ['nobody answers', false, LOOKS_DEAD, UNREACHABLE],
  ['there is no network', false, NO_NETWORK, UNREACHABLE],
  ['the system has taken the network for gone', true, NO_NETWORK, undefined],
])('when %s, being online is %s', async (_case, online, state, origin) => {
  const { onlineManager } = await startWith(state, origin ?? backend.origin);
  expect(onlineManager.isOnline()).toBe(online);
});

test('a signal that changes interrupts nothing where only our server answers', async () => {
  const { onlineManager, tell } = await startWith(LOOKS_DEAD, backend.origin);
  const changes: boolean[] = [];
  onlineManager.subscribe((online) => changes.push(online));
  tell({ ...LOOKS_DEAD });
  expect(changes).toEqual([]);
  tell(NO_NETWORK);
  expect(changes).toEqual([false]);
});

test('whoever comes back to the app is online, though the system has not said so', async () => {
  jest.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Network request failed'));
  const { onlineManager, comeBack } = await startWith(NO_NETWORK, backend.origin);
  expect(onlineManager.isOnline()).toBe(false);
  const online = new Promise((resolve) => onlineManager.subscribe(resolve));
  comeBack();
  expect(await online).toBe(true);
  // Only now can the server tell who is signed in.
  await waitFor(() => expect(jest.mocked(fetch).mock.calls.join()).toContain('/get-session'));
});
