import { DeviceEventEmitter, NativeModules } from 'react-native';

import { i18n, initI18n } from '@/lib/i18n/i18n';

const requestAuth = jest.fn();

/** As a plain module of React Native: its events come by the emitter that all of these share. */
NativeModules.WeChatOpenSdk = Object.create({
  isWXAppInstalled: async () => true,
  requestAuth,
  addListener() {},
  removeListeners() {},
});

const { checkWeChatAvailable, performWeChatLogin } =
  jest.requireActual<typeof import('./wechat-login')>('./wechat-login');

beforeAll(() => initI18n());
beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test.each([
  [
    'declines',
    async () => {
      setTimeout(() => DeviceEventEmitter.emit('onAuthResult', { errorCode: -4 }), 100);
      return true;
    },
    () => i18n._('ivduL0' /* WeChat sign-in wasn't allowed */),
  ],
  [
    'never says anything',
    () => new Promise(() => {}),
    () => i18n._('nEBWng' /* WeChat didn't answer. Please try again. */),
  ],
])('whoever signs in hears when WeChat %s', async (_case, answer, message) => {
  expect(await checkWeChatAvailable()).toBe(true);
  requestAuth.mockImplementation(answer);
  const result = performWeChatLogin();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await result).toEqual({ type: 'error', message: message() });
});
