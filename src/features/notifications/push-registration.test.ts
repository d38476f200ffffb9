import Constants from 'expo-constants';

import { pushService } from '../../../tests/support/native-push';

import { initI18n } from '@/lib/i18n/i18n';

import { initAliyunPushSdk } from './push-registration';

beforeAll(() => initI18n());
beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('notices come though the service refuses one step of its start, and never ends another', async () => {
  const keys = { appKey: 'key', appSecret: 'secret' };
  Object.assign(Constants.expoConfig ?? {}, {
    plugins: [['./plugins/aliyun-push', { android: keys }]],
  });
  pushService.fate = (call) =>
    call === 'setLogLevel' ? 'unreachable' : call === 'initAndroidThirdPush' ? 'no answer' : 'done';
  const fetch = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No network'));

  const start = initAliyunPushSdk();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await start).toBe(true);
  expect(pushService.starts).toBe(1);
  expect([...pushService.channels]).toContainEqual(['parvelo_order', 'parvelo_system']);

  pushService.tap({ extra: '{"inboxMessageId":"7","url":"/orders/1"}' });
  await jest.advanceTimersByTimeAsync(0);
  expect(fetch).toHaveBeenCalledWith(
    expect.stringContaining('/inbox/read'),
    expect.objectContaining({ body: '{"ids":["7"]}' }),
  );
});
