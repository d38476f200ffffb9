import Constants from 'expo-constants';

import { initI18n } from '@/lib/i18n/i18n';
import { storage } from '@/lib/storage';

import { pushService } from '../../../tests/support/native-push';
import { initAliyunPushSdk, keepPushThroughRestart } from './push-registration';

const PLUGIN = ['./plugins/aliyun-push', { android: { appKey: 'key', appSecret: 'secret' } }];

const addKeys = ({ expoConfig }: typeof Constants) =>
  Object.assign(expoConfig ?? {}, { plugins: [PLUGIN] });

beforeAll(() => {
  initI18n();
  addKeys(Constants);
});
beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('notices come though the service refuses one step of its start, and never ends another', async () => {
  pushService.fate = (call) =>
    call === 'setLogLevel' ? 'unreachable' : call === 'initAndroidThirdPush' ? 'no answer' : 'done';
  const fetch = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No network'));

  const start = initAliyunPushSdk();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await start).toBe(true);
  expect([...pushService.channels]).toContainEqual(['parvelo_order', 'parvelo_system']);

  pushService.tap({ extra: '{"inboxMessageId":"7","url":"/orders/1"}' });
  await jest.advanceTimersByTimeAsync(0);
  expect(fetch).toHaveBeenCalledWith(
    expect.stringContaining('/inbox/read'),
    expect.objectContaining({ body: '{"ids":["7"]}' }),
  );
});

test.each([
  ['an update restarts the scripts, and the service runs on', 0, 1],
  ['the service starts, though the clock was set back after an update', 86_400_000, 2],
])('%s', async (_case, setBackBy, starts) => {
  keepPushThroughRestart();
  const kept = storage.getAllKeys().map((key) => [key, storage.getNumber(key)] as const);
  jest.resetModules();
  const { storage: sameStorage } = jest.requireActual('@/lib/storage');
  for (const [key, value] of kept) if (value !== undefined) sameStorage.set(key, value);
  jest.requireActual('@/lib/i18n/i18n').initI18n();
  addKeys(jest.requireMock('expo-constants').default);
  jest.setSystemTime(Date.now() - setBackBy);
  const start = jest.requireActual('./push-registration').initAliyunPushSdk();
  await jest.advanceTimersByTimeAsync(60_000);
  expect([await start, pushService.starts]).toEqual([true, starts]);
});
